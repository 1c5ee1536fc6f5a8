const at = (id) => document.getElementById(id);

async function call(name, args = {}) {
  const answer = await fetch(`/control/${name}`, { method: "POST", body: JSON.stringify(args) });
  return (await answer.json()).gives;
}

// users wrote names and signatures, so they are inserted as text only
function card({ uid, name, icon, sign, simulated }) {
  const link = at("person").content.firstElementChild.cloneNode(true);
  link.href = `/control/as/${uid}`;
  link.classList.toggle("real", !simulated);
  link.querySelector("img").src = `/storage/${icon}!head150`;
  link.querySelector("strong").textContent = name;
  link.querySelector("span").textContent = sign || `${uid}`;
  return link;
}

function line(text, strong) {
  const item = document.createElement("li");
  item.append(text);
  const end = document.createElement("b");
  end.textContent = strong;
  item.append(end);
  return item;
}

const people = await call("people");
const showPeople = () => {
  const wanted = at("search").value.trim();
  const found = people.filter(({ uid, name, sign }) => `${uid} ${name} ${sign}`.includes(wanted));
  at("people").replaceChildren(...found.map(card));
};
at("search").addEventListener("input", showPeople);
showPeople();

async function refresh() {
  if (document.hidden) return;
  const [time, inbox, faults] = await Promise.all([call("clock"), call("inbox"), call("fault")]);
  at("clock").textContent = new Date(time).toLocaleString("sv");
  at("inbox").replaceChildren(...inbox.map(({ mobile, code }) => line(mobile, code)));
  at("faults").replaceChildren(...faults.map(({ path, times }) => line(path, `× ${times}`)));
}
void refresh();
setInterval(refresh, 1000);

at("shifts").addEventListener("click", async ({ target }) => {
  if (target.dataset.minutes) await call("clock", { shift: target.dataset.minutes * 60_000 });
  await refresh();
});

at("lines").addEventListener("click", async ({ target }) => {
  if (target.dataset.port) await call("cut", { port: target.dataset.port, ms: 3000 });
});

at("fault").addEventListener("submit", async (event) => {
  event.preventDefault();
  const { path, answer, times } = Object.fromEntries(new FormData(event.target));
  const how = answer ? { answer: Number(answer) || answer } : { delay: 3000 };
  await call("fault", { path: path.replace(/^\//, ""), times: Number(times), ...how });
  await refresh();
});

at("rule").addEventListener("submit", async (event) => {
  event.preventDefault();
  const { uid, act } = Object.fromEntries(new FormData(event.target));
  if (act === "duel") await call("duel", { gid: "4", uids: [Number(uid)] });
  else await call("rule", { uid: Number(uid), act });
});
