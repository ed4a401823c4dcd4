export function installAgents(_: unknown): void {}
