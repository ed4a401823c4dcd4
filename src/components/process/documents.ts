/** Approval knows documents only by the addresses of their pages; the table of pages tells it the rest. */
export const documents = {
  /** "/service/Entity" of the document to whose folder a page belongs */
  apiOf: async (_path: string): Promise<string | undefined> => undefined,
}
