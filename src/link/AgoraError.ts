interface AgoraErrorMessage {
  message: string;
  /** 0: only shows the text. 1: the user cannot speak. 2: the user cannot stay. */
  level: 0 | 1 | 2;
}

const recording: AgoraErrorMessage = { message: "请开启录音权限，启动录音设备错误", level: 1 };
const playing: AgoraErrorMessage = { message: "音频设备，初始化播放设备错误", level: 1 };

/** The texts for errors of the voice engine. Codes that are missing here are not shown to the user. */
export const AgoraError: Readonly<Record<number, AgoraErrorMessage>> = {
  1001: { message: "加载媒体引擎失败", level: 2 },
  1002: { message: "启动媒体引擎开始通话失败", level: 2 },
  1003: { message: "启动摄像头失败", level: 2 },
  1004: { message: "启动视频渲染模块失败", level: 2 },
  1005: { message: "音频设备出现一般性错误", level: 2 },
  1006: { message: "音频设备，使用java资源出现错误", level: 2 },
  1007: { message: "音频设备，设置的采样频率出错", level: 1 },
  1008: playing,
  1009: { message: "请开启录音权限，启动播放设备错误", level: 1 },
  1010: { message: "音频设备，停止播放设备出现错误", level: 0 },
  1011: { message: "音频设备，初始化录音设备错误", level: 1 },
  1012: recording,
  1027: recording,
  1013: { message: "音频设备，停止录音设备错误", level: 0 },
  1015: { message: "音频设备，运行时出现错误", level: 2 },
  1017: { message: "音频设备，运行时录音错误", level: 2 },
  1018: { message: "音频设备，录音失败", level: 2 },
  1022: { message: "音频设备，初始化loopback设备错误", level: 2 },
  1023: { message: "音频设备，启动loopback设备错误", level: 2 },
  1108: playing,
  1501: { message: "视频设备，摄像头没有权限", level: 2 },
};
