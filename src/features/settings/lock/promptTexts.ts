/** Texts of the phone's own dialog for a fingerprint or a face. A browser has its own. */
export const promptTexts = {
  ios: {
    lockOut: "生物识别不可用.请锁定屏幕再解锁屏幕来开启",
    goToSettingsDescription: "您的设备还未开启生物识别，请开启您设备的生物识别",
    goToSettingsButton: "去设置",
    cancelButton: "OK",
  },
  android: {
    fingerprintHint: "输入指纹",
    fingerprintNotRecognized: "指纹识别失败，请重试",
    fingerprintSuccess: "识别成功.",
    cancelButton: "取消",
    signInTitle: "请输入指纹",
    fingerprintRequiredTitle: "请输入指纹",
    goToSettingsButton: "去设置",
    goToSettingsDescription: "您的设备未设置指纹识别. 请前往'设置 > 安全' 添加指纹识别.",
  },
};
