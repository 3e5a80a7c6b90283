#pragma once
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/LayoutGroup.h"
#include "services/popups/PopupUniversal.h"
#include "services/video/VideoPlayerManager.h"
#include "shell/notifications/IPersonalDataForms.h"
#include "shell/notifications/NotificationAnimationPopup.h"
#include "shell/widgets/CongratulationsController.h"

namespace shell {

// A message of the casino with a picture or a film. It comes when these are ready, or can't be had; then a glass panel
// with its text slides over the picture. More about it stands behind its info button, a form behind its main one.
class NotificationInAppPopupImage : public PopupUniversal, public IPointerClick {
 public:
  const std::string& Type() const { return typeInApps; }
  void OnPointerClick(PointerEvent& event) override;  // on a link of its texts
  void OnLinkClick(const std::string& linkId);

  void Initialize(int variantId) override;
  void UpdateAdditionalInfoText(const std::string& text) override;
  void TypeOfInApp(const std::string& type) override;
  void UpdateData(const Param& inApp) override;
  void SetInAppDataTarget(const std::string& target);  // one that names no form changes nothing
  void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void OnClickOk() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  void CloseOnMissClick() override {
    if (Offers(1)) OnClickClose();
  }
  void Reset();
  bool HasInfo() const, IsOnlyPicture() const;
  void OfferWhole();
  void ShowPicture(PicturePtr picture);  // nothing: the message has none
  void LoadPicture(const std::string& url);
  void BeginVideo();
  void OnVideoPrepared();
  void OnVideoFailed();
  void EndVideo();
  Routine ShowWhenReady(Vec2 showPosition, Vec2 hidePosition, Ref<PopupBackgroundController> background);
  void PlayNextMotion(std::string ended);
  void OnPanel(bool opens);
  void OnFormSend();

  Ref<Image> image = field("image");
  Ref<Object> withoutPicture = field("withoutPicture");                 // what stands there else
  std::vector<Ref<Image>> blurredImages = field("blurredImages");       // show the same, behind the rest
  Ref<TweenAnimation> contentPanel = field("contentPanel");             // moves the picture: "1", then "2", then "3"
  Ref<LayoutGroup> verticalLayoutGroup = field("verticalLayoutGroup");  // the column of the text
  Ref<Button> infoButton = field("infoButton");
  Ref<NotificationAnimationPopup> notificationAnimationPopup = field("notificationAnimationPopup");
  Ref<Text> additionalInfoText = field("additionalInfoText");
  // Of black messages, of white ones.
  std::vector<Ref<Object>> operatorButtonsObjects = field("operatorButtonsObjects");
  Ref<Object> partsInappBg = field("partsInappBg"), christmasPanel = field("christmasPanel");
  bool christmasSpecial = field("christmasSpecial", false);
  std::string DefaulImg = field("DefaulImg");
  Ref<IPersonalDataForms> personalDataInAppController = field("personalDataInAppController");
  Ref<VideoPlayerManager> videoPlayerManager = field("videoPlayerManager");
  Ref<CongratulationsController> congratulationsController = field("congratulationsController");
  float timeout = field("timeout", 10.0f);  // seconds for picture or film

  std::string typeInApps, videoUrl;
  bool isLoadImg = false, IsVideo = false, musicState = false;
  bool isHoliday = false;         // the casino decorates messages of this type now
  bool formBehindButton = false;  // the main button opens it
  int use = 0;                    // a picture of an earlier message comes too late
  Routine waiting;
};

}  // namespace shell
