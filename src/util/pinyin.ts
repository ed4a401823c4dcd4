/**
 * Each syllable before the first character that the browser's pinyin order puts under it. With that order at hand a
 * syllable is found without a dictionary; "v" stands for "ü", as people type it.
 */
const SYLLABLES =
  'a吖ai哎an安ang肮ao凹ba丷bai挀ban扳bang邦bao勹bei卑ben奔beng伻bi屄bian边biao标bie憋bin汃bing冫bo癶bu峬ca擦' +
  'cai偲can参cang仓cao撡ce冊cen嵾ceng噌cha叉chai芆chan辿chang伥chao抄che车chen抻cheng阷chi吃chong充chou抽chu出' +
  'chuai揣chuan巛chuang刅chui吹chun旾chuo逴ci呲cong匆cou凑cu粗cuan汆cui崔cun邨cuo搓da咑dai呆dan丹dang当dao刀' +
  'de嘚den扥deng灯di氐dia嗲dian敁diao刁die爹ding丁diu丟dong东dou吺du厾duan偳dui垖dun吨duo多e妸ei诶en奀eng鞥er儿' +
  'fa发fan帆fang匚fei飞fen分feng丰fo仏fou紑fu夫ga旮gai侅gan甘gang冈gao皋ge戈gei给gen根geng刯gong工gou勾gu估' +
  'gua瓜guai乖guan关guang光gui归gun丨guo呙ha哈hai咍han佄hang夯hao茠he诃hei黒hen拫heng亨hong叿hou齁hu乎hua花' +
  'huai怀huan欢huang巟hui灰hun昏huo吙ji讥jia加jian戋jiang江jiao艽jie阶jin巾jing坕jiong冂jiu丩ju凥juan姢jue噘' +
  'jun军ka咔kai开kan刊kang忼kao尻ke匼kei剋ken肎keng劥kong空kou抠ku刳kua夸kuai蒯kuan宽kuang匡kui亏kun坤kuo扩la垃' +
  'lai来lan兰lang啷lao捞le仂lei雷leng塄li哩lia俩lian奁liang良liao撩lie毟lin拎ling伶liu溜long龙lou瞜lu噜lv驴' +
  'luan娈lve掠lun抡luo啰m呣ma妈mai埋man嫚mang牤mao猫me嚒mei坆men椚meng擝mi咪mian宀miao喵mie吀min民ming名miu谬' +
  'mo摸mou哞mu毪na拏nai腉nan囡nang囔nao孬ne疒nei娞nen恁neng能ng嗯ni妮nian拈niang娘niao鸟nie捏nin囜ning宁niu妞' +
  'nong农nou羺nu奴nv女nuan奻nve疟nuo挪o噢ou讴pa妑pai拍pan眅pang乓pao抛pei呸pen喷peng匉pi丕pian囨piao剽pie氕' +
  'pin姘ping乒po钋pou剖pu仆qi七qia掐qian千qiang呛qiao悄qie苆qin亲qing靑qiong卭qiu丘qu区quan奍que炔qun夋ran呥' +
  'rang穣rao娆re惹ren人reng扔ri日rong戎rou禸ru邚ruan堧rui桵run闰ruo捼sa仨sai毢san三sang桒sao掻se閪sen森seng僧' +
  'sha杀shai筛shan山shang伤shao弰she奢shen申sheng升shi尸shou収shu书shua刷shuai衰shuan闩shuang双shui脽shun吮' +
  'shuo说si厶song忪sou凁su苏suan狻sui夊sun孙suo唆ta他tai囼tan坍tang汤tao夲te忑teng熥ti剔tian天tiao旫tie帖ting厅' +
  'tong炵tou偷tu凸tuan湍tui推tun吞tuo乇wa屲wai歪wan弯wang尢wei危wen昷weng翁wo挝wu乌xi夕xia呷xian仙xiang乡xiao灱' +
  'xie些xin心xing星xiong凶xiu休xu吁xuan吅xue疶xun坃ya丫yan恹yang央yao幺ye倻yi一yin囙ying应yo哟yong佣you优yu込' +
  'yuan囦yue曰yun晕za帀zai災zan兂zang匨zao傮ze则zei贼zen怎zeng囎zha扎zhai夈zhan枬zhang张zhao佋zhe蜇zhen贞' +
  'zheng凧zhi之zhong中zhou州zhu朱zhua抓zhuai跩zhuan专zhuang妆zhui隹zhun宒zhuo拙zi孜zong宗zou邹zu租zuan钻zui厜' +
  'zun尊zuo嘬'

/** Characters that are read differently as a family name. */
const FAMILY_NAMES: Record<string, string> = {
  乐: 'yue',
  仇: 'qiu',
  单: 'shan',
  卜: 'bu',
  区: 'ou',
  曾: 'zeng',
  朴: 'piao',
  查: 'zha',
  盖: 'ge',
  缪: 'miao',
  翟: 'zhai',
  覃: 'qin',
  解: 'xie',
}

/**
 * SYLLABLES must ascend in this collator's order, or the binary search below goes astray.
 */
const order = new Intl.Collator('zh-u-co-pinyin')
/**
 * Cuts the table into pairs, "a吖ai哎" into a with 吖 and ai with 哎, in their order. The pattern
 * takes one UTF-16 unit as the character, so an entry beyond that range would be split.
 */
const starts = [...SYLLABLES.matchAll(/([a-z]+)([^a-z])/g)].map(([, syllable, first]) => ({ syllable, first }))
/**
 * Readings found so far, by character. Family-name readings never get in here, as they depend on
 * the place in the text.
 */
const known = new Map<string, string>()

/**
 * Finds the last table entry that does not sort after the character. For 志 that is 之, since the
 * next one, 中, sorts after it, so the answer is "zhi".
 */
function syllableOf(character: string): string {
  let syllable = known.get(character)
  if (syllable === undefined) {
    let low = 0
    let high = starts.length
    // Entries before low do not sort after the character, those from high on do; the loop ends
    // where the two meet. An equal entry moves low past it, so 之 itself is found under "zhi".
    while (low < high) {
      const middle = (low + high) >> 1
      if (order.compare(starts[middle]!.first!, character) > 0) high = middle
      else low = middle + 1
    }
    // When low is still 0 the character sorts before the whole table and stands for itself.
    // Whatever sorts after the last entry gets "zuo".
    syllable = starts[low - 1]?.syllable ?? character
    known.set(character, syllable)
  }
  return syllable
}

/**
 * Has no g flag, so test() keeps no position between calls and the pattern can be shared.
 */
const HAN = /\p{Script=Han}/u

/**
 * Trimming comes first so that place 0 is a real character. A family-name reading applies there in
 * any text: 乐 is "yue" at the start and "le" later. Array.from goes by code points, which keeps
 * rare characters whole. Other characters stay single items, which is why initials gives "officeq"
 * for "Office群".
 */
const read = (text: string): string[] =>
  Array.from(text.trim(), (character, place) =>
    HAN.test(character) ? (place === 0 && FAMILY_NAMES[character]) || syllableOf(character) : character,
  )

/** "陈志远" is "chenzhiyuan"; what is no Chinese character stays, in small letters. */
export const pinyin = (text: string): string => read(text).join('').toLowerCase()

/** "陈志远" is "czy". */
export const initials = (text: string): string =>
  read(text)
    .map((syllable) => syllable[0])
    .join('')
    .toLowerCase()
