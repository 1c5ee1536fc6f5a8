/** The phone's own chooser. Gives nothing when its user leaves it. */
export function pickFile(accept: string): Promise<File | undefined> {
  const input = document.createElement("input");
  input.type = "file";
  input.accept = accept;
  input.hidden = true;
  document.body.append(input); // iOS forgets the choice of one that hangs nowhere
  const chosen = new Promise<File | undefined>((done) => {
    input.onchange = () => done(input.files?.[0]);
    input.oncancel = () => done(undefined);
  });
  input.click();
  return chosen.finally(() => input.remove());
}
