import { StarWidget } from "../kit/controls/StarWidget";
import { BadgeNum } from "../kit/marks/BadgeNum";
import { NumText } from "../kit/marks/NumText";
import { Coupon } from "../kit/pay/Coupon";
import { GroupIconCircle } from "../kit/people/GroupIconCircle";

export const title = "小组件";

export const Show = () => (
  <>
    <h2>角标、数字</h2>
    <figure>
      {[0, 3, 18, 99, 100].map((count) => (
        <BadgeNum key={count} count={count} />
      ))}
      <NumText>ID 100286 ¥12.50</NumText>
    </figure>
    <h2>评分</h2>
    <figure>
      <StarWidget label="服务" value={3} />
      <StarWidget label="态度" value={0} size={28} gap={8} onTap={() => {}} />
    </figure>
    <h2>群头像</h2>
    <figure>
      {[0, 1, 2, 3, 4, 5, 6].map((count) => (
        <GroupIconCircle key={count} icons={Array(count).fill("")} />
      ))}
    </figure>
    <h2>优惠券</h2>
    <figure>
      <Coupon>
        <div style={{ width: 300, height: 90, padding: "20px 32px" }}>满 50 减 10</div>
      </Coupon>
      <Coupon color="rose">
        <div style={{ width: 160, height: 48 }} />
      </Coupon>
    </figure>
  </>
);
