import { useEffect, useRef, useState } from "react";
import css from "./PhoneFrame.module.css";

// biome-ignore lint/plugin: shows the clock of the user's own device
const minutes = () => new Date().toTimeString().slice(0, 5);

const signs = `<path d="M295 31v-4h3v4zm5 0v-6h3v6zm5 0v-9h3v9zm5 0V19h3v12z"/>
<path d="M326.500 31.500l-2.800-3a4 4 0 0 1 5.600 0zm-4.700-5l-1.900-2a9.300 9.300 0 0 1 13.200 0l-1.900 2a6.600 6.600 0 0 0-9.400 0z" />
<rect x="340.500" y="19.500" width="22" height="11" rx="3.500" fill="none" stroke="#000"/><rect x="342" y="21" width="16" height="8" rx="2"/><path d="M364 23v4q1.500-.5 1.500-2t-1.500-2"/>`;

/** The clock and status icons of a phone, on a desktop only. Their colour follows what lies below. */
export function StatusBar() {
  const [time, setTime] = useState(minutes);
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    let timer = 0;
    const tick = () => setTime(minutes());
    const sight = new IntersectionObserver(([entry]) => {
      clearInterval(timer);
      if (entry?.isIntersecting) timer = window.setInterval(tick, 5000);
    });
    if (box.current) sight.observe(box.current);
    return () => {
      clearInterval(timer);
      sight.disconnect();
    };
  }, []);
  const clock = `<text x="33" y="31" font-family="Nunito Sans,sans-serif" font-weight="600" font-size="16">${time}</text>`;
  const art = `<svg xmlns="http://www.w3.org/2000/svg" width="390" height="44">${clock}${signs}</svg>`;
  return (
    <div ref={box} className={css.status} style={{ mask: `url("data:image/svg+xml,${encodeURIComponent(art)}")` }} aria-hidden />
  );
}
