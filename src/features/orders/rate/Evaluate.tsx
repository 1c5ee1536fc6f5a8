/*
 * Shows the form in which one side of an order rates the other, and passes every input on to an
 * EvaluateModel. The view reads the order from the model's query: until that has a value, the
 * dialog gets no face, chat button or submit button. The side that rates decides the form, as a
 * buyer gets three rows of stars and any praises of the order, and a companion a single row. The
 * inputs live in the model alone, so `submit` takes them from there and needs nothing from the
 * view.
 */
import { observer } from "mobx-react-lite";
import { maxRatingLength } from "../../../../wire/orders";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { formatDate } from "../../../base/words/times";
import { Button } from "../../../kit/controls/Button";
import { TextArea } from "../../../kit/form/TextArea";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import type { Order } from "../../../kit/orders/Order";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { OrderDialog } from "../parts/OrderDialog";
import { R } from "../R";
import css from "./Evaluate.module.css";
import { EvaluateModel } from "./EvaluateModel";
import { StarRating } from "./StarRating";

export function open(entry: Entry<{ oid: Serial }>) {
  entry.ground = "none";
  entry.dismissible = false; // a tap beside the dialog would discard the text
  return { evaluation: new EvaluateModel(entry), close: () => entry.leave() };
}

export const View = observer(function Evaluate({ model: { evaluation, close } }: { model: ReturnType<typeof open> }) {
  const { order, submit } = evaluation;
  // `order` is the query here, not the order itself. Its value is undefined until the order has
  // loaded, and the empty object lets `other` be undefined then too.
  const { other } = order.value ?? {};
  const face = other && (
    <button
      type="button"
      aria-label={R.string("person_page", other.name)}
      onClick={() => getManager("personaldata").openImageScreen(other.uid)}
    >
      <Avatar icon={other.icon} size={74} />
    </button>
  );
  const chat = other && (
    <button
      type="button"
      aria-label={R.string("chat")}
      onClick={() => getManager("chat").openUserChatScreen({ type: "private", targetId: other.uid, title: other.name })}
    >
      <Picture src={R.imagePath("chat_line.svg")} />
    </button>
  );
  // Waits for the order, because the model needs its `by` to know whether one row of stars is
  // enough.
  const button = order.value && (
    <Button size="large" busy={submit.busy} onTap={submit.run}>
      {R.string("order_submit")}
    </Button>
  );
  return (
    <OrderDialog title={R.string("order_invite_evaluate")} onClose={close} face={face} start={chat} foot={button}>
      <QueryView of={order}>{(order) => <Form model={evaluation} order={order} />}</QueryView>
    </OrderDialog>
  );
});

/**
 * The position in this list is the index into the model's `stars`, and so decides which star count
 * goes to the service as star1, star2 and star3. Another order here would change the meaning of
 * the ratings.
 */
const rows = ["order_informational_consistency", "order_service_attitude", "order_process_experience"] as const;

/**
 * An observer of its own, since it is rendered from the callback of QueryView: what it reads from
 * the model is tracked here, not in the dialog around it.
 */
const Form = observer(function Form({ model, order }: { model: EvaluateModel; order: Order }) {
  const { stars, text, isAnonymous, rate, write, hide } = model;
  const { by, other, skill, type, begin, num, unit } = order;
  const isBuyer = by === "buyer";
  // Stays empty if the start or the number is 0, so that no date is made from a missing time. With
  // the number 2 and the unit "h" the text ends in "2h".
  const when = begin > 0 && num > 0 ? `${formatDate(begin)}  ${num}${unit}` : "";
  return (
    <>
      <p className={css.who}>
        <b>{other.name}</b> {skill.name}
        {serviceTypeName(type) && `[${serviceTypeName(type)}]`}
        <NumText>{when}</NumText>
      </p>
      {isBuyer ? (
        rows.map((label, row) => (
          <StarRating key={label} label={R.string(label)} stars={stars[row] ?? 0} onRate={(stars) => rate(row, stars)} />
        ))
      ) : (
        <StarRating label={R.string("order_user_attitude")} stars={stars[0] ?? 0} isAlone onRate={(stars) => rate(0, stars)} />
      )}
      {isBuyer && order.praises.length > 0 && <Praises model={model} praises={order.praises} />}
      <TextArea
        value={text}
        onChange={write}
        most={maxRatingLength}
        hint={R.string(isBuyer ? "how_manito_service" : "please_describe_evalution")}
      />
      <button type="button" aria-pressed={isAnonymous} className={css.anonymous} onClick={hide}>
        <i>{isAnonymous && <Picture src={R.imagePath("checked.svg")} width={16} />}</i>
        {R.string("anonymity_evaluate")}
      </button>
    </>
  );
});

/**
 * Only this component reads `tags`, so a tap on a praise does not render the stars and the text
 * again.
 */
const Praises = observer(function Praises({ model, praises }: { model: EvaluateModel; praises: string[] }) {
  const { tags, toggle } = model;
  return (
    <>
      <h2 className={css.title}>{R.string("order_select_tag")}</h2>
      <div className={css.tags}>
        {praises.map((tag) => (
          <button key={tag} type="button" aria-pressed={tags.includes(tag)} onClick={() => toggle(tag)}>
            <span>{tag}</span>
          </button>
        ))}
      </div>
    </>
  );
});
