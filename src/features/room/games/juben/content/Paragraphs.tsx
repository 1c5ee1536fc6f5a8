/** A paragraph may begin with a heading: `【白露说】…`. */
export const Paragraphs = ({ text }: { text: string }) =>
  text.split("\n").map((line, index) => {
    const [, heading, rest] = /^【(.+?)】(.*)$/s.exec(line) ?? [undefined, undefined, line];
    return (
      <p key={index}>
        {heading && <strong>{heading}</strong>}
        {rest}
      </p>
    );
  });
