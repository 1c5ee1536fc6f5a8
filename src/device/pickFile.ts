/** Opens the phone's file chooser. Undefined if the user cancels it. */
export function pickFile(accept: string): Promise<File | undefined> {
  const input = document.createElement("input");
  input.type = "file";
  input.accept = accept;
  input.hidden = true;
  document.body.append(input); // iOS loses the choice of an input outside the document
  const chosen = new Promise<File | undefined>((done) => {
    input.onchange = () => done(input.files?.[0]);
    input.oncancel = () => done(undefined);
  });
  input.click();
  return chosen.finally(() => input.remove());
}
