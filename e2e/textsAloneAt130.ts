/** For `addStyleTag`: enlarges texts to 130 % and nothing else, as the text size of Android does in a web view. */
export const textsAloneAt130 = { content: "html, body { -webkit-text-size-adjust: 130% !important; }" };
