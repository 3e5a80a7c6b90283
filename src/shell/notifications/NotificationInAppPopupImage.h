#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "services/popups/NotificationAnimationSettings.h"
#include "services/popups/PopupUniversal.h"
#include "services/video/VideoPlayerManager.h"

namespace shell {

// A message of the casino with a picture or a film. It comes when these are ready, or can't be had. More about it
// stands behind its info button.
class NotificationInAppPopupImage : public PopupUniversal, public IPointerClick {
 public:
  const std::string& Type() const { return typeInApps; }
  void OnPointerClick(PointerEvent& event) override;  // on a link of its text
  void OnLinkClick(const std::string& linkId);

  void Initialize(int variantId) override;
  void UpdateAdditionalInfoText(const std::string& text) override;
  void TypeOfInApp(const std::string& type) override;
  void UpdateData(const Param& inApp) override;
  void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;

 private:
  Routine ShowWhenReady(Vec2 showPosition, Vec2 hidePosition, Ref<PopupBackgroundController> background);
  void LoadPicture(const std::string& url);
  void LoadVideo(const std::string& url);
  void SetPicture(const PicturePtr& picture);  // nothing: the usual one
  void OnVideoPrepared();
  void OnVideoFailed();
  void ToggleInfo() { ShowInfo(!infoIsOpen); }
  void ShowInfo(bool on);
  void FitScreen();

  Ref<LayoutGroup> beside = field("beside"),
                   below = field("below");  // how picture and text stand; the second when upright
  Ref<Image> image = field("image"), background = field("background");
  Ref<Button> infoButton = field("infoButton");
  Ref<Text> additionalInfoText = field("additionalInfoText");
  std::vector<Ref<Object>> operatorButtonsObjects =
      field("operatorButtonsObjects");  // of black messages, of white ones
  std::string DefaulImg = field("DefaulImg");
  Asset<NotificationAnimationSettings> animationSettings = field("animationSettings");
  Ref<VideoPlayerManager> videoPlayerManager = field("videoPlayerManager");
  float patience = field("patience", 10.0f);  // seconds for picture or film

  std::string typeInApps;
  bool isLoadImg = false, isVideo = false, infoIsOpen = false;
  int use = 0;  // a picture of an earlier message comes too late
  Routine waiting;
};

}  // namespace shell
