#include "shell/notifications/NotificationInAppPopupImage.h"

#include "core/MQLogger.h"
#include "engine/base/Codes.h"
#include "engine/base/Text.h"
#include "engine/device/Display.h"
#include "engine/device/OpenOutside.h"
#include "models/notifications/News.h"
#include "services/images/ImageLoader.h"
#include "services/popups/PopupBackgroundController.h"

namespace shell {
namespace {

const Component::Known<NotificationInAppPopupImage> known("NotificationInAppPopupImage");

std::optional<NotificationAnimationCategory> CategoryOf(const std::string& type) {
  if (type == "WHITE") return NotificationAnimationCategory::DEFAULT;
  return type == "IMAGE" || type == "BLACK" ? ParseEnum<NotificationAnimationCategory>(type) : std::nullopt;
}

}  // namespace

void NotificationInAppPopupImage::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  ++use;
  waiting.Stop();
  isLoadImg = isVideo = false;
  if (infoButton) infoButton->Clicked.Subscribe(this, &NotificationInAppPopupImage::ToggleInfo);
  if (!videoPlayerManager) return;
  videoPlayerManager->OnVideoPrepared.Subscribe(this, &NotificationInAppPopupImage::OnVideoPrepared);
  videoPlayerManager->VideoLoadError.Subscribe(this, &NotificationInAppPopupImage::OnVideoFailed);
}

void NotificationInAppPopupImage::UpdateAdditionalInfoText(const std::string& text) {
  if (additionalInfoText) additionalInfoText->SetText(text);
  if (infoButton) infoButton->Host()->SetActive(!Trim(text).empty());
  ShowInfo(false);
  for (const auto& contacts : operatorButtonsObjects)
    if (contacts) contacts->SetActive(false);
}

void NotificationInAppPopupImage::ShowInfo(bool on) {
  infoIsOpen = on;
  if (additionalInfoText) additionalInfoText->Host()->SetActive(on);
  if (mainTextContent) mainTextContent->Host()->SetActive(!on);
}

void NotificationInAppPopupImage::TypeOfInApp(const std::string& type) {
  typeInApps = type;
  size_t contacts = type == "BLACK" ? 0 : type == "WHITE" ? 1 : operatorButtonsObjects.size();
  if (contacts < operatorButtonsObjects.size() && operatorButtonsObjects[contacts])
    operatorButtonsObjects[contacts]->SetActive(true);
  auto category = CategoryOf(type);
  const auto* look = category && animationSettings ? animationSettings->GetCategoryData(*category) : nullptr;
  if (!look) return;
  if (background) background->SetPictureName(look->popUpBackground);
  for (Text* text : {title.Get(), mainTextContent.Get()})
    if (text) text->SetColor(look->mainText);
  if (additionalInfoText) additionalInfoText->SetColor(look->infoTextColor);
}

void NotificationInAppPopupImage::OnPointerClick(PointerEvent& event) {
  if (!mainTextContent || event.touched != mainTextContent->Host()) return;
  if (std::string link = mainTextContent->LinkAt(event.place);
      mainTextContent->GetText().find("<link") != std::string::npos)
    OnLinkClick(link);
}

// A link without an address leads to what else there is to say.
void NotificationInAppPopupImage::OnLinkClick(const std::string& linkId) {
  if (infoIsOpen) return;
  if (!Trim(linkId).empty())
    OpenOutside(linkId);
  else if (additionalInfoText && !Trim(additionalInfoText->GetText()).empty())
    ShowInfo(true);
}

// ---- its picture or film

void NotificationInAppPopupImage::UpdateData(const Param& data) {
  const auto* inApp = data.Get<InApp>();
  if (!inApp) return;
  const std::string& url = inApp->data.imageUrl;
  if (image) image->Host()->SetActive(true);
  if (Lower(url).ends_with(".mp4")) return LoadVideo(url);
  if (!url.empty()) return LoadPicture(url);
  auto bytes = inApp->data.image.empty() ? std::nullopt : FromBase64(inApp->data.image);
  if (bytes) return SetPicture(Picture::FromBytes("in-app", *bytes));
  MQLogger::LogError("Unable to load image from inApp.data.imageUrl because it's null.");
  if (image) image->Host()->SetActive(false);
  isLoadImg = true;
}

void NotificationInAppPopupImage::LoadPicture(const std::string& url) {
  ImageLoader::Load(this, url, [this, now = use](PicturePtr picture) {
    if (now == use) SetPicture(picture);
  });
}

void NotificationInAppPopupImage::SetPicture(const PicturePtr& picture) {
  if (image && picture && !picture->IsMissing())
    image->SetPicture(picture);
  else if (image)
    image->SetPictureName(DefaulImg);
  isLoadImg = true;
}

void NotificationInAppPopupImage::LoadVideo(const std::string& url) {
  if (!videoPlayerManager) return SetPicture(nullptr);
  isVideo = true;
  if (image) image->Host()->SetActive(false);
  videoPlayerManager->SetPlayerActive(true);
  videoPlayerManager->PrepareVideo(url);
  videoPlayerManager->EnableShadow(true);
}

void NotificationInAppPopupImage::OnVideoPrepared() { isLoadImg = true; }

void NotificationInAppPopupImage::OnVideoFailed() {
  if (!std::exchange(isVideo, false)) return;
  videoPlayerManager->SetPlayerActive(false);
  if (image) image->Host()->SetActive(true);
  SetPicture(nullptr);
}

// ---- coming and going

void NotificationInAppPopupImage::Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* dark) {
  waiting.Stop();
  waiting = ShowWhenReady(showPosition, hidePosition, dark);
}

Routine NotificationInAppPopupImage::ShowWhenReady(Vec2 showPosition, Vec2 hidePosition,
                                                   Ref<PopupBackgroundController> dark) {
  // All other popups wait behind this one: it must not wait for ever itself.
  double until = Time().real + patience;
  while (!isLoadImg && Time().real < until) co_await NextFrame();
  if (!isLoadImg && isVideo) OnVideoFailed();
  if (!isLoadImg) SetPicture(nullptr);
  FitScreen();
  if (dark) dark->Darkened();
  MoveIn(hidePosition, showPosition);
}

void NotificationInAppPopupImage::FitScreen() {
  if (!beside || !below) return;
  bool upright = Display::Shared().IsPortrait();
  beside->SetEnabled(!upright);
  below->SetEnabled(upright);
}

void NotificationInAppPopupImage::Hide(Vec2, Vec2 hidePosition, PopupBackgroundController* dark) {
  waiting.Stop();
  if (dark) dark->Undarkened(false);
  MoveOut(hidePosition);
  if (isVideo && videoPlayerManager) videoPlayerManager->StopVideo();
}

}  // namespace shell
