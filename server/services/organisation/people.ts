/** The staff: name, user name, gender (0 male, 1 female), year of birth, year of joining, education. */
const staff = `
林远航 admin 0 1988 2014 本科
陈志远 chenzhiyuan 0 1976 2003 硕士
周敏 zhoumin 1 1991 2016 本科
马成 macheng 0 1985 2010 本科
王雪梅 wangxuemei 1 1983 2008 本科
李国栋 liguodong 0 1987 2012 本科
孙倩 sunqian 1 1992 2017 硕士
刘建华 liujianhua 0 1979 2004 本科
赵一鸣 zhaoyiming 0 1990 2015 本科
欧阳思远 ouyangsiyuan 0 1974 2001 硕士
何静 hejing 1 1986 2011 本科
徐海涛 xuhaitao 0 1978 2005 本科
沈佳怡 shenjiayi 1 1994 2019 本科
郭振宇 guozhenyu 0 1981 2007 本科
唐晓燕 tangxiaoyan 1 1989 2013 本科
韩冬 handong 0 1984 2009 大专
冯雅琴 fengyaqin 1 1980 2006 本科
邓凯 dengkai 0 1993 2018 本科
曹文博 caowenbo 0 1988 2013 本科
彭丽 pengli 1 1990 2015 本科
吕正平 lvzhengping 0 1972 1998 本科
苏婷婷 sutingting 1 1995 2020 本科
丁伟 dingwei 0 1986 2011 大专
魏春生 weichunsheng 0 1975 2000 大专
蒋欣然 jiangxinran 1 1996 2021 硕士
谢宏亮 xiehongliang 0 1982 2008 本科
邹明 zouming 0 1989 2014 本科
潘晓东 panxiaodong 0 1987 2012 本科
杜梅 dumei 1 1985 2010 大专
戴志强 daizhiqiang 0 1977 2002 本科
夏雨晴 xiayuqing 1 1997 2022 本科
钟立新 zhonglixin 0 1980 2005 本科
汪洋 wangyang 0 1991 2016 本科
田秀芳 tianxiufang 1 1979 2004 大专
任鹏飞 renpengfei 0 1988 2014 本科
姜涛 jiangtao 0 1983 2009 本科
范冰洁 fanbingjie 1 1993 2018 本科
方国平 fangguoping 0 1974 1999 大专
石磊 shilei 0 1990 2015 本科
姚慧 yaohui 1 1992 2017 本科
谭建军 tanjianjun 0 1978 2003 本科
廖小龙 liaoxiaolong 0 1994 2019 大专
邱玉兰 qiuyulan 1 1984 2009 本科
侯志勇 houzhiyong 0 1981 2006 本科
白雪 baixue 1 1995 2020 本科
孟凡 mengfan 0 1989 2013 本科
秦朗 qinlang 0 1992 2017 本科
史晓峰 shixiaofeng 0 1986 2011 本科
顾盼 gupan 1 1996 2021 本科
龚大勇 gongdayong 0 1976 2001 大专
万芳 wanfang 1 1987 2012 本科
段誉成 duanyucheng 0 1991 2016 本科
雷鸣 leiming 0 1985 2010 大专
贺兰 helan 1 1988 2013 本科
龙飞 longfei 0 1993 2018 本科
陶金 taojin 0 1982 2007 本科
何志平 hezhiping 0 1980 2012 大专
`

/**
 * The username is the key to a person: the personnel records derive the person id, user id, phone
 * and card digits from it, so it must stay unique, and changing it yields a different person.
 */
export interface StaffMember {
  name: string
  username: string
  /**
   * Stays a string code, unlike the two years, which become numbers because ages and lengths of
   * service are calculated from them.
   */
  gender: string
  born: number
  joined: number
  education: string
}

/**
 * The template text begins and ends with a line break, so without the trim an empty first and last
 * line would each become a member with no username and NaN for both years.
 */
export const people: StaffMember[] = staff
  .trim()
  .split('\n')
  .map((line) => {
    // Columns are told apart by position and a single space. A doubled space or a space inside a
    // name would shift all that follows.
    const [name, username, gender, born, joined, education] = line.split(' ')
    return { name, username, gender, born: Number(born), joined: Number(joined), education }
  })
