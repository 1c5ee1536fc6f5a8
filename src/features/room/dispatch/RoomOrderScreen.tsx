/*
 * Draws the form on which the host describes an order and sends it. The rows open a page or a
 * sheet and hand the result to the model, whose changes redraw the view. The rows build on each
 * other: the service row appears once a category is chosen, and the push row once a service is
 * loaded. The send button is disabled until then as well.
 */
import { observer } from "mobx-react-lite";
import type { Serial } from "../../../../wire/requestSchema";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { TextArea } from "../../../kit/form/TextArea";
import { LineSetting } from "../../../kit/lists/LineSetting";
import { NumText } from "../../../kit/marks/NumText";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { choosePushTargets } from "./choosePushTargets";
import { R } from "./R";
import { RoomOrderModel } from "./RoomOrderModel";
import css from "./RoomOrderScreen.module.css";

/** The name of a way to order. One that this client does not know is shown as the service sent it. */
const wayOf = (type: string) => serviceTypeName(type) || type;

export const open = (entry: Entry<{ rid: number; uid: number }, Serial>) => new RoomOrderModel(entry);

/**
 * Leaving the category page without a choice gives undefined, and the order stays as it was.
 */
async function chooseCategory(model: RoomOrderModel) {
  const category = await stack.push("/orderCategory", {});
  if (category) await model.setCategory(category);
}

async function chooseService(model: RoomOrderModel) {
  // No service means that loading has failed or is not done, so a tap loads again instead of
  // opening an empty sheet.
  if (!model.service) return model.loadServices();
  // The items show only the way to order, not the service's name; each carries its service along,
  // so the choice needs no lookup.
  const items = model.services.map((service) => ({ label: wayOf(service.type), service }));
  const chosen = await RadioBottomSheet.show(items, { title: R.string("room_choose_service") });
  if (chosen) model.setService(chosen.service);
}

async function chooseSex(model: RoomOrderModel) {
  // The index in the list is the number that is sent: 0 for any, then 1 and 2 in the list's order.
  const items = R.array("room_choose_sexs").map((label, sex) => ({ label, sex }));
  const chosen = await RadioBottomSheet.show(items, { title: R.string("room_choose_sex_title") });
  // The check is on the chosen item, not its number, so that 0 can be chosen again after 1 or 2.
  if (chosen) model.setSex(chosen.sex);
}

export const View = observer(function RoomOrderScreen({ model }: { model: RoomOrderModel }) {
  const { category, service, targets, sex, send, openPush } = model;
  // With no targets the joined text is empty, and the question takes its place. The order still
  // goes to its own service then, because the model adds that on sending.
  const labels = targets.map(({ label }) => label).join() || R.string("room_send_order_question");
  return (
    <OverflowScaffold
      appBar={<BaseAppBar title={R.string("room_send_order")} />}
      bottomNavigationBar={
        <BottomButton busy={send.busy} disabled={!service} onTap={send.run}>
          {R.string("room_send_confirm")}
        </BottomButton>
      }
    >
      <LineSetting
        title={R.string("room_service_category")}
        message={category?.name}
        onTap={() => chooseCategory(model)}
        borderBottom
      />
      {category && (
        <LineSetting
          title={R.string("room_service")}
          message={service && wayOf(service.type)}
          onTap={() => chooseService(model)}
          borderBottom
        />
      )}
      {service && (
        <LineSetting
          title={R.string("room_msg_push")}
          message={labels}
          onTap={() => openPush.run(choosePushTargets)}
          borderBottom
        />
      )}
      <LineSetting title={R.string("gender")} message={R.array("room_choose_sexs")[sex]} onTap={() => chooseSex(model)} />
      <Description model={model} />
    </OverflowScaffold>
  );
});

/** The order's description. Its character counter is no limit: a longer text is sent whole. */
const Description = observer(function Description({ model: { description, describe } }: { model: RoomOrderModel }) {
  // The length counts UTF-16 units, so most emoji add two or more. A text of 60 units shows 60/50.
  return (
    <div className={css.description}>
      <TextArea value={description} onChange={describe} hint={R.string("room_description")} />
      <NumText>{`${description.length}/50`}</NumText>
    </div>
  );
});
