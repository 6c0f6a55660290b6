// What lies on hosts of others in earnest: web pages that the client shows, and its banner pictures.
import { html } from 'hono/html'
import { server } from './server'

/**
 * Keyed by the last part of the path, each with its heading and its one paragraph.
 */
const texts: Record<string, [title: string, text: string]> = {
  agreement: ['注册协议', '注册即表示您同意按公司的规定使用本系统，并妥善保管自己的账号。'],
  privacy: ['隐私政策', '本系统只保存工作所需的信息：姓名、手机号和您的工作记录。'],
  'privacy-xiaomi': ['隐私政策', '本系统只保存工作所需的信息：姓名、手机号和您的工作记录。'],
  'article-1': ['服装企业如何破浪前行', '小单快反、柔性生产，仍是今年的主题。'],
  'article-2': ['纺织服装行业策略', '制造龙头有望迎来拐点，品牌端分化加剧。'],
  'article-3': ['服装行业发展分析', '全球需求温和复苏，国内市场稳步增长。'],
}

server.get('/outside/:page', (call) => {
  // An unknown page still answers, with an empty heading and paragraph. The `html` tag escapes
  // what is put in, so these texts are shown as plain text and not read as markup.
  const [title, text] = texts[call.req.param('page')] ?? ['', '']
  return call.html(html`
    <!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <body style="margin: 16px; font: 16px/1.8 sans-serif">
        <h1 style="font-size: 20px">${title}</h1>
        <p>${text}</p>
      </body>
    </html>
  `)
})

/**
 * Keyed by the file name without its ending.
 */
const banners: Record<string, [colour: string, text: string]> = {
  '111': ['#0b8f5a', '质量第一 · 准时交付'],
  '222': ['#0070f4', '从裁床到仓库，一部手机'],
  '333': ['#e8740c', '安全生产 · 人人有责'],
  '444': ['#3f51b5', '新款打样进行中'],
}

server.get('/static/img/:name', (call) => {
  // '111.png' is cut at the first dot and finds '111', whatever the ending. An unknown name gets a
  // grey picture without words.
  const [colour, text] = banners[call.req.param('name').split('.')[0]] ?? ['#8a9099', '']
  // The text is centred at 366, half of the width of 732; `y` sets its baseline, so it lies a
  // little below the middle at 160.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 732 320"><rect width="732" height="320" fill="${colour}"/>
    <text x="366" y="176" fill="#fff" font-size="44" font-family="sans-serif" text-anchor="middle">${text}</text></svg>`
  // The type is stated because the name asked for may end like another kind of picture.
  return call.body(picture, 200, { 'Content-Type': 'image/svg+xml' })
})
