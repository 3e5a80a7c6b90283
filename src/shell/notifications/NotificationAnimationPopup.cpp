#include "shell/notifications/NotificationAnimationPopup.h"

#include "engine/device/Display.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {

const Component::Known<NotificationAnimationPopup> known;
constexpr float faintContent = 0.15f;
constexpr Vec2 lyingSize{980, 560}, portraitSize{600, 980};

// Gives an object the part of its parent between two distances from the edge that the glass comes from.
void Cover(Object* object, float from, float to) {
  bool portrait = Display::Shared().IsPortrait();
  object->SetAnchors(portrait ? Vec2{0, 0} : Vec2{1, 0}, portrait ? Vec2{1, 0} : Vec2{1, 1});
  if (portrait) object->SetOffsets({0, from}, {0, to});
  else object->SetOffsets({-to, 0}, {-from, 0});
}

void Fade(CanvasGroup* group, bool shows, float seconds) {
  FadeAnew(group, shows ? 1.0f : 0.0f, seconds);
  group->SetInteractable(shows);
  group->SetBlocksRaycasts(shows);
}

std::optional<NotificationAnimationCategory> CategoryOf(const std::string& type) {
  if (type == "WHITE") return NotificationAnimationCategory::DEFAULT;
  return type == "IMAGE" || type == "BLACK" ? ParseEnum<NotificationAnimationCategory>(type) : std::nullopt;
}

}  // namespace

void NotificationAnimationPopup::OnStart() {
  Display::Shared().Changed.Subscribe(this, &NotificationAnimationPopup::Arrange);  // after whoever resizes the message
  Arrange();
}

void NotificationAnimationPopup::Arrange() {
  Vec2 whole = Display::Shared().IsPortrait() ? portraitSize : lyingSize;
  Vec2 own = alone && alone->GetPicture() ? alone->GetPicture()->Size() : whole;
  Host()->SetRectSize(own * std::min(whole.x / own.x, whole.y / own.y));
  Vec2 size = infoPanelRectTransform->Parent()->Size();
  float length = Display::Shared().IsPortrait() ? size.y : size.x;
  Cover(infoPanelRectTransform, 0, glass);
  Cover(blurred, 0, length);
  Cover(textPanel->Host(), glass - blurHalfWidth, glass);
  Cover(contentImage->Host(), alone ? 0 : blurHalfWidth, length);
  for (const Panel& panel : {info, personalData})
    Cover(panel.group->Host(), showAdditionalPanelWidth - panel.inset, length - panel.inset);
}

// ---- the look of a type

void NotificationAnimationPopup::SetDefaultValues(const std::string& type) {
  KillTweens(this);
  auto category = CategoryOf(type);
  if (const auto* look = category ? animationSettings->GetCategoryData(*category) : nullptr) Recolor(*look);
  glass = 0;
  infoIsOpen = personalDataIsOpen = false;
  if (alone) alone->Host()->SetRect(besideText);
  alone = nullptr;
  info.inset = personalData.inset = startAdditionalPanelWidth;
  const std::pair<CanvasGroup*, bool> groups[] = {{contentImage, true}, {closeButton, true},
                                                  {textPanel, false},   {contacts, false},
                                                  {info.group, false},  {personalData.group, false}};
  for (auto [group, shows] : groups) {
    KillTweens(group);
    SetActiveWithInteractable(group, shows);
  }
  infoButtonImg->SetPictureName(animationSettings->backButtonInfo);
  Arrange();
}

void NotificationAnimationPopup::Recolor(const NotificationCategory& look) {
  blurHalfWidth = look.blurHalfWidth;
  blurFullWidth = look.blurFullWidth;
  hangingBackground->SetPictureName(look.popUpBackground);
  infoPanel->SetColor(look.halfImage);
  closeButtonImg->SetColor(look.closeButton);
  infoButtonImg->SetColor(look.infoButton);
  for (const auto& text : texts) text->SetColor(look.mainText);
  for (const auto& text : infoTexts) text->SetColor(look.infoTextColor);
}

// ---- the glass with the text

void NotificationAnimationPopup::MoveGlass(float to) {
  glassMotion.Kill();
  glassMotion = TweenValue(this, glass, to, durationBlurMove, [this](float reach) {
    glass = reach;
    Arrange();
  });
  glassMotion.SetEase(Ease::OutCubic);
}

void NotificationAnimationPopup::ShowInfoPanel(std::function<void()> callback) {
  if (callback) CallLater(this, durationBlurMove, std::move(callback));
  if (infoIsOpen || personalDataIsOpen) return;  // something stands in the text's place
  glass = 0;
  MoveGlass(blurHalfWidth);
  for (CanvasGroup* group : {textPanel.Get(), contacts.Get()}) Fade(group, true, durationBlurMove);
}

void NotificationAnimationPopup::ShowPictureAlone(Image* picture) {
  if (infoIsOpen || personalDataIsOpen) return;
  alone = picture;
  besideText = picture->Host()->Rect();
  picture->Host()->SetOffsets({}, {});
  Arrange();
}

void NotificationAnimationPopup::HideInfoPanel(std::function<void()> callback) {
  infoIsOpen = false;
  MoveGlass(0);
  for (CanvasGroup* group : {textPanel.Get(), contacts.Get()}) Fade(group, false, durationBlurMove);
  if (callback) CallLater(this, durationBlurMove, std::move(callback));
}

// ---- what takes its place

void NotificationAnimationPopup::ShowInfoTween() {
  if (personalDataIsOpen) return ShowPersonalDataTween();
  infoIsOpen = !infoIsOpen;
  Move(info, infoIsOpen);
}

void NotificationAnimationPopup::ShowPersonalDataTween() {
  if (infoIsOpen) return;
  personalDataIsOpen = !personalDataIsOpen;
  Move(personalData, personalDataIsOpen);
}

void NotificationAnimationPopup::Move(Panel& panel, bool opens) {
  MoveGlass(opens ? blurFullWidth : blurHalfWidth);
  Fade(textPanel, !opens, opens ? textShowHideDuration : durationBlurMove);
  Fade(contacts, true, durationBlurMove);
  Fade(closeButton, !opens, opens ? 0.3f : 0.6f);
  Fade(panel.group, opens, textShowHideDuration);
  MovePanel(panel, opens);
  FadeAnew(contentImage, opens ? faintContent : 1, durationBlurMove);
  infoButtonImg->SetPictureName(opens ? animationSettings->backButtonArrow : animationSettings->backButtonInfo);
  InfoPanelAnim.Raise(opens);
}

void NotificationAnimationPopup::MovePanel(Panel& panel, bool opens) {
  float to = opens ? showAdditionalPanelWidth : startAdditionalPanelWidth;
  float seconds = opens ? durationBlurMove : addedInfoTextHideDuration;
  TweenValue(panel.group, panel.inset, to, seconds, [this, &panel](float inset) {
    panel.inset = inset;
    Arrange();
  }).SetEase(Ease::OutCubic);
}

// ---- a form from the start

void NotificationAnimationPopup::InstaShowPersonalData() {
  if (infoIsOpen || personalDataIsOpen) return;
  personalDataIsOpen = true;
  personalData.inset = showAdditionalPanelWidth;
  glass = blurFullWidth;
  SetActiveWithInteractable(personalData.group, true);
  contentImage->SetAlpha(faintContent);
  Arrange();
}

}  // namespace shell
