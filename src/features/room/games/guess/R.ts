/*
 * Holds the game's Chinese texts and its picture table in one `Resources` object. The control bar
 * reads labels from it with `R.string` and picture paths with `R.imagePath`, both by key or path.
 */
import { Resources } from "../../../../base/R";
import pictures from "./pictures.json";

/**
 * `room_pen_1` to `room_pen_4` label the four entries of `penWidths` in order.
 */
export const R = new Resources({
  strings: {
    room_guess_title: "你画我猜",
    room_desc_word: "描述词",
    room_prompt_word: "提示词",
    room_choosing_word: "选词中",
    room_drawing: "绘画中",
    room_choose_word_to_draw: "选词作画",
    room_turn_next_group: "换下一组",
    room_choosing_word_with: "正在选词...",
    room_answer: "答案",
    room_few_score: "%1分",
    room_rank: "最终排名",
    room_like: "点赞",
    room_pen: "画笔",
    room_color: "颜色",
    room_eraser: "橡皮",
    room_undo: "撤销",
    room_pen_1: "1号",
    room_pen_2: "2号",
    room_pen_3: "3号",
    room_pen_4: "4号",
    start: "开始",
    end: "结束",
    room_game_was_starting: "游戏开始啦",
    room_cant_play_less_user: "玩家不足4人无法开始游戏",
    room_cant_open_mic_in_choosing_word: "选词作画期间不能开麦",
    room_notice_end_game: "游戏过程中结束游戏则本场将不计分数，是否要结束游戏？",
  },
  pictures,
});
