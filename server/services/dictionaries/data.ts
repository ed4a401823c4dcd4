/**
 * Labels of the coded fields. The codes count from "0" in the given order; "3=退休" names a code of its own and the
 * next ones count on from there; a text behind "|" is the description.
 */
const general = `
t_or_f 是 否
have_or_nohave 有 无
bill_state 编辑中 处理中 已暂停 已终止 已完成
fill_in_state 编辑中 处理中 已暂停 已终止 已完成
examinedState 待审核 已通过 已驳回
isExist 存在 不存在
isLaunchStart 未发起 已发起
month_type 1=1月 2月 3月 4月 5月 6月 7月 8月 9月 10月 11月 12月
report_date_unit 日报 周报 月报
org_level 1=集团 分公司 部门 项目部
ogn_type 业主单位 供应商 监理单位 设计单位
tenant_type 建筑企业 供应商 业主单位
currency_type 人民币 美元 欧元
market_metering_segment 平方米 米 千米 立方米 吨 座 项

pm_project_state 跟踪中 投标中 在施 停工 竣工 已撤销 主体施工 收尾施工
project_finance_state 未封账 已封账
project_business_state 未锁定 已锁定
project_settle_state 未结算 结算中 已结算
programme_type 房屋建筑 市政道路 桥梁工程 隧道工程 水务工程 装饰装修 机电安装 园林绿化
structure_type 框架结构 剪力墙结构 框架剪力墙结构 钢结构 砖混结构 装配式结构
quality_stand 合格 市优 省优 国优
pm_stop_reason 资金原因 图纸变更 恶劣天气 安全隐患 材料供应 业主要求 其他
visa_type 经济签证 工期签证 技术签证
influence_level 轻微 一般 严重
influence_factor 设计变更 材料供应 劳动力不足 天气影响 业主原因 分包原因
claim_status 未索赔 索赔中 已索赔
reply_result 待批复 同意 部分同意 不同意
pm_complaint_business_type 工程质量 工程进度 安全文明 款项支付 服务态度
pm_complaint_type 电话 信函 来访 网络平台
complaint_level 一般 较大 重大
pm_prize_type 质量奖 安全文明奖 科技奖 绿色施工奖
pm_prize_level 企业级 市级 省级 国家级
construction_task_status 未开始 进行中 已完成 已延期
pm_responsibilities 生产 技术 质量 安全 材料
weather_condition 晴 多云 阴 小雨 中雨 大雨 雷阵雨 雪 雾
wind_power 无风 1-2级 3-4级 5-6级 7级以上
wind_direction 北风 东北风 东风 东南风 南风 西南风 西风 西北风

pm_ba_supplier 劳务分包 专业分包 材料采购 设备采购 设备租赁 材料租赁 其他
subcontract_type 劳务分包 专业分包
macontract_type 2=材料采购 设备采购
rentcontract_type 4=设备租赁 材料租赁
othercontract_type 6=其他合同
order_contract_type 2=材料采购 设备采购 设备租赁 材料租赁
contract_nature 自主采购 业主指定 集中采购
job_contract_method 施工总承包 专业承包 工程总承包 劳务分包
job_contract_type 自营 联营 内部承包
pm_contract_tax_type 一般计税 简易计税
valuation_type 不含税单价 含税单价
bill_type 增值税专用发票 增值税普通发票 电子普通发票 收据
payment_type 银行转账 银行承兑汇票 商业承兑汇票 支票 现金 以房抵款
sign_type 纸质签约 电子签约
change_type 增加工程量 减少工程量 单价调整 条款变更
pm_advance_guarantee_type 银行保函 现金担保 担保公司保函 信用担保 无需担保
pm_advance_deduction_type 按比例扣回 一次性扣回 不扣回
pm_warranty_reservation_type 按结算价比例预留 银行保函 不预留
pm_payment_paytype 按月支付 按节点支付 按比例支付
pm_periodbreach_ratio 万分之一/日 万分之三/日 万分之五/日 千分之一/日
pm_periodbreachLimit_ratio 合同价3% 合同价5% 合同价10%
pm_argue_type 协商 仲裁 诉讼
pay_type_limit 28天 60天 90天 180天
nocashpay_type 银行承兑汇票 商业承兑汇票 以房抵款 供应链融资
pm_contract_price_type 固定总价 固定单价 可调价格
pm_contract_pricing_basis 工程量清单 定额计价 费率下浮
pm_stage_price_type 月度 节点 形象进度
pm_contract_from 公开招标 邀请招标 直接委托
pm_ba_cost_type 人工费 分包费 材料费 机械费 管理费 其他费用
pm_ba_ent_type 国有企业 民营企业 事业单位 政府机关
pm_ba_isonstock 未上市 主板 创业板 科创板
job_settlement_type 进度结算 竣工结算
settlement_type 完工结算 最终结算
ma_settle_type 采购结算 退货结算
ren_settle_type 租金结算 赔偿结算
owner_kind 国有企业 民营企业 事业单位 政府机关 外资企业
market_industry_type 医疗卫生 交通运输 工业制造 教育 住宅地产 市政公用 水利
bidding_results 中标 未中标 流标

purchase_type 集中采购 零星采购 战略采购
bid_form_type 公开招标 邀请招标 竞争性谈判 单一来源
bid_sign_up_state 已报名 已终止 未报名 已中标 未中标
qualified_type 合格 不合格 待整改
pmba_bad_leavel 一般 较重 严重
pmba_time_limit 三个月 六个月 一年 永久
pmba_adjustment 保留 降级 列入黑名单

order_state 已停止 执行中
return_stock_type 余料退库 质量退库 其他

equipment_state 待备案 待验收 已启用 施工中 已停工 已退场
device_structure_type 平臂塔式 动臂塔式 齿轮齿条式 钢丝绳式 门式 桥式
charge_unit_type 月 台班 天 小时
application_items 安装 顶升加节 附着 拆卸 维修
application_reasons 施工作业 日常检查 其他
acceptance_type 安装验收 附着验收 顶升验收
insp_results 合格 不合格 不适用
SeDictDeviceInspect 合格 不合格

pm_danger_level 一般隐患 较大隐患 重大隐患
risk_type 高处坠落 物体打击 坍塌 机械伤害 触电 火灾
risk_element_type 人的因素 物的因素 环境因素 管理因素
potential_accident_type 高处坠落 物体打击 坍塌 起重伤害 触电 火灾 中毒窒息
pm_activity_frequency 连续 每日 每周 每月
inspect_type 日常检查 专项检查 季度检查 节前检查
pm_quarterlycheck_type 质量检查 安全检查 综合检查
inspect_basis 上级要求 现场巡查 评分标准 检查表
pm_sf_inspection_content 临边防护 脚手架 临时用电 起重机械 消防 文明施工
se_dangerscheme_type 深基坑 高支模 脚手架 起重吊装 拆除工程 暗挖工程
hotwork_type 焊接 切割 打磨 加热
hotwork_level 一级动火 二级动火 三级动火
hotwork_characteristic 室内 室外 高空 受限空间
accident_type 一般事故 较大事故 重大事故 特别重大事故
acceptance_check_type 分部验收 竣工预验收 竣工验收
template_type 模板工程 钢筋工程 砌体工程 抹灰工程 防水工程
subitem_engineering 木工 钢筋工 混凝土工 架子工 电工 焊工 瓦工
reward_type 奖励 处罚

collection_type 1=工程款 质保金 其他收款
transfer_type 1=转入 转出
expense_type_in 101=内部借款 调剂借入 调剂收回 反贷收回
expense_type_out 201=调剂借出 借款归还 调剂归还 内部反贷
dispensing_type 项目间调剂 公司调剂
repayment_type 内部借款 内部反贷
pm_fc_applicant_category 项目部 职能部门 个人
pm_fc_bond_type 保证金 保函
pm_fc_our_position 缴纳方 收取方
pm_fc_lessuance_method 银行开具 担保公司开具
pm_fc_margin_category 投标保证金 履约保证金
pm_fc_margin_type 履约保证金 农民工工资保证金 质量保证金
reimbursement_type 差旅费 招待费 办公费 交通费 检测费
reimbursement_payment_method 现金 银行转账 支票
debt_assets_type 房产 车辆 车位 设备 材料
debt_protocol_type 三方协议 两方协议 法院裁定
determination_basis_offset_value 合同约定 评估报告 市场询价
offset_in_assets_status 在库 已抵出 已处置 已转固
write_off_type 抵出 出售 报废 转固

hr_gender 男 女
hr_blood_type A型 B型 AB型 O型 未知
hr_marital_status 未婚 已婚 离异
hr_partyStatus 群众 共青团员 中共党员 民主党派
hr_nationality 汉族 回族 壮族 满族 苗族 土家族 其他
hr_degree 博士 硕士 本科 大专 中专 高中及以下
hr_schoolType 全日制 成人教育 自学考试 网络教育
hr_type 父亲 母亲 配偶 子女 兄弟姐妹 其他
hr_patternLine 施工总承包 工程总承包 专业承包
hr_person_attributes 正式员工 劳务派遣 返聘人员 实习生
hr_personState 1=在职 辞职 退休 辞退 合同到期 内部调出
hr_contract_type 无固定期限 固定期限 以完成一定工作任务为期限
hr_term_of_contract 1=1年 2年 3年 4年 5年 6年 7年 8年 9年 10年
hr_person_contract_state 履行中 即将到期 已到期 已解除
hr_identity_change_type 派遣转正式 正式转派遣 实习转正式
hr_recruitment_channels 校园招聘 社会招聘 内部推荐 猎头
hr_request_report_leave 部门 分公司 集团
hr_filing_type 资质维护 项目备案 投标备案
hr_filing_mode 网上备案 现场备案
hr_certificate_state 在库 已归还 已借出 已注销
filing_dept 项目经理 技术负责人 安全员 质量员 施工员 材料员
borrow_mold 投标 资质年检 项目备案 个人使用
vacation_type 年休假 事假 病假 婚假 产假 丧假 探亲假 调休
visit_object 父母 配偶
reasons_job_hunting 职业发展 薪酬待遇 家庭原因 工作地点
fastest_departure_time 随时 一周内 一个月内 三个月内
salary_expectation 5千以下|0,5000 5千-8千|5000,8000 8千-1.2万|8000,12000 1.2万-2万|12000,20000 2万以上|20000,999999
hr_age 30岁以下|0,29 30-35岁|30,35 36-45岁|36,45 45岁以上|46,99
hr_seniority 3年以下|0,2 3-5年|3,5 6-10年|6,10 10年以上|11,99
visible_content 姓名 联系方式 工作经历 证书
reporting_type 虚假信息|岗位内容与实际不符 收取费用|以招聘为名收费 违法违规|内容违反规定 其他|其他问题
individualAwardLevel 企业级 市级 省级 国家级

oa_seal_type 公章 项目部章 合同专用章 财务专用章 法人章
oa_material 铜章 橡胶章 光敏章 牛角章
oa_document_urgency 普通 加急 特急
oa_document_leave 公开 内部 秘密 机密
oa_announcement_type 通知公告 人事任免 制度发布 喜报
oa_business_type 1=人员 群组 组织
oa_knowledge_importance 一般 重要 非常重要
oa_nature_visitor 业主来访 上级检查 合作洽谈 同行交流
archives_type 工程档案 合同档案 人事档案 财务档案
archives_apply_way 借阅原件 查阅 复印
certificates_borrow_usage_mode 原件 复印件 扫描件
sys_schedule_repeatCode 不重复 每天 每周 每月
sys_task_type 工作任务 上级部署
task_level 10=一般 20=重要 30=紧急
task_state 未开始 已开始 已终止 已完成
task_submit_state 未提交 已提交
task_examine_state 1=通过 3=需整改
task_examine_state_list 待审核 通过 审核中 需整改
agent_state 1=代理中 已停用
kefu_role 普通客服 客服主管
kefu_receive_state 接待中 暂停接待
im_online_state 在线 离线 忙碌

la_aflx 我方起诉 我方被诉 仲裁 行政复议
la_wfdw 原告 被告 第三人 申请人 被申请人
la_gtss 必要共同诉讼 普通共同诉讼 非共同诉讼
la_dsrsf 自然人 法人 其他组织
la_sqlx 一般授权 特别授权
la_yszssqf 原告 被告
la_yssssqf 原告 被告
la_eszssqf 上诉人 被上诉人
la_sssfyyszssfsf 原审原告 原审被告 原审第三人
la_eszssfsf 原审上诉人 原审被上诉人 原审第三人
la_zxlx 主动履行 强制执行
la_zxfs 现金给付 划拨存款 以物抵债 分期履行
la_zxzt 未执行 执行中 中止执行 执行完毕 终结本次执行
la_jafs 判决 调解 撤诉 和解
la_sfsj 未审结 已审结
la_hjlx 律师函 催款函 告知函 回函
la_pjdj 优秀 良好 合格 不合格
la_bqzclx 银行存款 房产 车辆 股权 其他资产
la_zhlx 基本账户 一般账户 专用账户
preservation_status 保全中 已续封 已变更 已解封
thawing_method 到期解封 申请解封 法院裁定解封

award_type 11=科技进步奖 技术发明奖 创新成果奖
opus_type 论文 专著 软件著作权
standard_type 国家标准 行业标准 地方标准 团体标准 企业标准
participation_form 主编 参编
patent_type 发明专利 实用新型 外观设计
method_level 国家级 省级 企业级
professional_type 土建 市政 机电 装饰 园林
technical_field 地基基础 主体结构 绿色施工 信息化 装配式
research_activity 科技示范工程 课题研究 技术攻关
pm_major_level 一般方案 危大方案 超危大方案

apply_type 试用申请 正式申请 咨询
consult_business 系统咨询 价格咨询 实施服务 售后支持
source_channels 官网 电话 转介绍 展会
follow_state 未跟进 跟进中 已成交 已流失
connect_state 待沟通 已沟通 无法联系
connect_key 需求确认 方案介绍 商务洽谈 售后回访
service_type 上门服务 电话服务 远程服务
`

/** Served by the project-common service. */
const projectCommon = `
pm_contract_qualification 江州云岳建设集团有限公司 江州云岳市政工程有限公司 江州云岳装饰工程有限公司
hr_labor_dispatch_unit 江州众诚人力资源有限公司 江州汇才劳务派遣有限公司
la_yhhb 工商银行 建设银行 农业银行 中国银行 江州银行
business_experience_rank_name 初级 中级 副高级 正高级
borrow_type 项目经理 技术负责人 注册人员 专业技术人员
assets_type 土地 房产 设备 车辆
assets_actuality 使用中 闲置 出租 查封
`

/** Served by both. */
const shared = `
reward_category 质量奖罚 安全奖罚 进度奖罚 文明施工奖罚
rectification_state 已整改 整改中 待整改 已复查
la_ay 建设工程施工合同纠纷 买卖合同纠纷 租赁合同纠纷 劳动争议 追偿权纠纷
`

/**
 * One choice of a coded field. The position in its dictionary is the order in which the text above
 * gives it.
 */
export interface DictItem {
  /**
   * Digits kept as text, like the codes stored in records: "0", not 0. Comparisons have to be made
   * with strings.
   */
  value: string
  /**
   * Cannot contain a space, since spaces separate the entries, nor a bar, which begins the
   * description.
   */
  label: string
  /**
   * Empty for entries without a bar. Some dictionaries put the bounds of a range here:
   * 30-35岁|30,35 gives "30,35".
   */
  description: string
}

/**
 * Turns the text into a map from dictionary code to items, one line for each dictionary. Entries
 * must be separated by exactly one space: two in a row produce an empty entry, the pattern does
 * not match it, and reading stops with a TypeError. As the calls stand at module level, a mistake
 * in the text shows up on loading and not at the first lookup.
 */
function read(content: string): Map<string, DictItem[]> {
  const dictionaries = new Map<string, DictItem[]>()
  // Dropping empty strings removes the blank lines between groups and those that the template text
  // begins and ends with. A line holding just a space would not be dropped.
  for (const line of content.split('\n').filter(Boolean)) {
    const [code, ...entries] = line.split(' ')
    // Without this check the second definition would silently replace the first, because set
    // overwrites. It looks no further than the text of one call.
    if (dictionaries.has(code)) throw new Error(`The dictionary ${code} is given twice`)
    // Declared inside the loop, so that numbering starts at 0 again for the next dictionary.
    let next = 0
    const items = entries.map((entry) => {
      // Digits count as a code just when an equals sign follows. "3=退休" splits into 3 and 退休,
      // while "30-35岁" has no equals sign and stays whole as the label. The code is undefined if
      // none is given.
      const [, value, shown] = /^(?:(\d+)=)?(.+)$/.exec(entry) ?? []
      // The test is on text, so an explicit "0" would count as given too. Setting the counter,
      // instead of just this item's value, is what lets later entries go on from it: 1=在职 辞职 退休
      // yields 1, 2, 3, and 1=通过 3=需整改 yields 1 and 3. Nothing stops a code from being set back to
      // one already used, so explicit codes have to rise within a line.
      if (value) next = Number(value)
      // An entry may have one bar; text after a second one would be lost.
      const [label, description = ''] = shown.split('|')
      // The counter is raised after its value is taken, so the first plain entry gets "0" and the
      // next "1".
      return { value: String(next++), label, description }
    })
    dictionaries.set(code, items)
  }
  return dictionaries
}

/**
 * The dictionaries by the service that answers for them. The texts can be joined as they are
 * because they begin and end with a line break, which keeps the last line of one apart from the
 * first of the next. The shared text is read once for each service, so the two maps hold separate
 * items and a change to one would not show in the other.
 */
export const served = { '/admin': read(general + shared), '/pmcommon': read(projectCommon + shared) }
/**
 * All dictionaries together, for lookups inside the server. Reading the three texts in one go also
 * extends the check for duplicates: a code given both in general and in projectCommon passes in
 * the maps above, where those texts never meet, but throws here.
 */
export const dictionaries = read(general + projectCommon + shared)

/**
 * Finds the label for a code, and gives an empty string if the dictionary or the code is unknown,
 * so callers can put the result straight into a message. The comparison is strict: the number 20
 * finds nothing, whereas "20" in task_level gives 重要. Callers holding a value of unknown type
 * should pass it through text first, as the task messages do. If a code occurred twice, the first
 * label would win.
 */
export const labelOf = (dictionary: string, code: unknown): string =>
  dictionaries.get(dictionary)?.find(({ value }) => value === code)?.label ?? ''
