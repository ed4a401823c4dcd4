/*
 * Builds the sample files as names paired with finished bytes. Pictures are drawn, text files are
 * encoded from strings, and PDFs are put together from arrays of lines. The PDF writer gathers its
 * objects in one string, notes where each begins, and makes bytes of it at the end.
 */
import { drawSite } from './picture'

/** Files that sample documents have attached. */
export function sampleFiles(): { name: string; data: Buffer }[] {
  // The constants used here are declared further down, so the first call must come after the
  // module has loaded; reading them earlier would throw.
  return [
    { name: '施工现场照片.png', data: drawSite(0) },
    { name: '材料堆场照片.png', data: drawSite(1) },
    { name: '会议签到表.txt', data: Buffer.from(signIn) },
    { name: '钢筋质量证明书.pdf', data: drawPdf(certificate) },
    { name: '合同文本.pdf', data: drawPdf(agreement) },
    ...Object.entries(tenderPapers).map(([name, content]) => ({ name, data: Buffer.from(content) })),
  ]
}

const signIn = `滨江三院迁建工程 周例会签到表

主持人：李国栋
参会人员：曹文博、周敏、石磊、林远航
会议议题：
1. 五层梁板钢筋隐蔽验收
2. 塔吊附着检测安排
3. 本周材料进场计划
`

const tenderPapers = {
  '招标公告.txt': '本项目已具备招标条件，现对外公开招标。有意向的供应商请在报名截止日期前完成报名。\n',
  '招标清单.txt': '清单所列数量为暂估量，结算以现场验收合格的数量为准。\n',
  '投标须知.txt': '投标文件须加盖公章，报价含运输、装卸及税金。逾期送达的不予受理。\n',
  '营业执照及资质证书.txt': '营业执照、资质证书及安全生产许可证均在有效期内。\n',
  '近三年业绩表.txt': '近三年承接同类项目 12 项，均已通过验收。\n',
}

const certificate = [
  '钢筋产品质量证明书',
  '供货单位：江州鑫源钢铁贸易有限公司',
  '工程名称：滨江三院迁建工程',
  '产品名称：热轧带肋钢筋 HRB400E Φ25',
  '屈服强度：435 MPa　抗拉强度：605 MPa',
  '检验结论：合格',
]

const agreement = [
  '合同文本',
  '第一条　工程概况与承包范围',
  '第二条　合同价款与计价方式',
  '第三条　付款、担保与保修',
  '第四条　违约责任与争议解决',
  '双方签章后生效，一式六份',
]

/** One page of Chinese lines in a font that every viewer brings along. */
function drawPdf(lines: string[]): Buffer {
  // The font's encoding expects big-endian pairs, so the little-endian bytes are swapped: 合
  // (U+5408) is written as 5408.
  const hex = (line: string) => Buffer.from(line, 'utf16le').swap16().toString('hex')
  // The first line is a 22-point title at height 740, the next ones are 14-point at 706, 672 and
  // so on. Long lines are not wrapped.
  const page = lines.map((line, i) => `BT /F1 ${i ? 14 : 22} Tf 72 ${740 - i * 34} Td <${hex(line)}> Tj ET`).join('\n')
  // Position decides the object number: index 3 is object 4, which the page names as "4 0 R".
  // Reordering breaks such references.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 5 0 R >> >> /Contents 4 0 R >>',
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >> /DW 1000 /FontDescriptor 7 0 R >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  let body = '%PDF-1.4\n'
  // Offsets count characters, which equal bytes because the Chinese text is in hex and the rest is
  // ASCII.
  const offsets = objects.map((object, i) => {
    const offset = body.length
    body += `${i + 1} 0 obj\n${object}\nendobj\n`
    return String(offset).padStart(10, '0')
  })
  // A cross-reference entry must be exactly 20 bytes, hence the ten digits and the space before
  // the line break.
  const table = offsets.map((offset) => `${offset} 00000 n \n`).join('')
  return Buffer.from(
    `${body}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`,
  )
}
