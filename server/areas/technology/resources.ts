/*
 * Gives the rows of the resource register their type, title and description from a fixed list, and
 * marks them all as released.
 */
import type { Context } from '../../core/context'

const base = '/pmtechnology/TechnologyResourceRegister'

const resources = [
  ['施工方案', '深基坑支护专项方案范本', '适用于开挖深度 5 至 15 米的基坑，含支护选型、降水、监测和应急预案。'],
  ['工艺标准', '清水混凝土施工工艺标准', '模板拼缝、对拉螺栓排布、浇筑振捣与成品保护的做法和允许偏差。'],
  ['技术总结', '地下室渗漏治理经验汇编', '汇总近三年项目的渗漏部位、成因、注浆材料和治理效果。'],
  ['标准图集', '临边洞口防护标准化图集', '定型化防护栏杆、电梯井门和洞口盖板的加工图与安装要求。'],
  ['培训课件', '机电管线综合排布要点', '管线避让原则、综合支吊架计算和净高分析的常见问题。'],
  ['施工方案', '冬期施工方案范本', '混凝土测温与保温、钢筋焊接和砌筑工程的冬期措施。'],
  ['工艺标准', '铝合金模板施工工艺标准', '配模深化、首层拼装、早拆体系及周转维护的要求。'],
]

export function installResources({ sample, refine }: Context): void {
  sample(base, { values: { download: ['0', '0', '1'] } })
  refine(base, (_, i) => {
    // The list repeats when there are more rows than resources. Row 7 takes the first one again,
    // and its title is marked as an old edition to tell the two apart.
    const [type, name, situation] = resources[i % resources.length]
    const title = i < resources.length ? name : `${name}（旧版）`
    // "2" says that it is released
    return { resourcesType: type, type, resourcesName: title, title, situation, billStateId: '2', billState: '已发布' }
  })
}
