#include "shell/notifications/NotificationAnimationPopup.h"

#include "engine/device/Display.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {

const Component::Known<NotificationAnimationPopup> known("NotificationAnimationPopup");
constexpr float faintContent = 0.15f;

// Gives an object the part of its parent between two distances from the edge that the glass comes from.
void Cover(Object* object, float from, float to) {
  if (!object) return;
  bool upright = Display::Shared().IsPortrait();
  object->SetAnchors(upright ? Vec2{0, 0} : Vec2{1, 0}, upright ? Vec2{1, 0} : Vec2{1, 1});
  if (upright)
    object->SetOffsets({0, from}, {0, to});
  else
    object->SetOffsets({-to, 0}, {-from, 0});
}

Object* At(const Component* component) { return component ? component->Host() : nullptr; }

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
  Vec2 size = infoPanelRectTransform->Parent()->Size();
  float length = Display::Shared().IsPortrait() ? size.y : size.x;
  Cover(infoPanelRectTransform, 0, glass);
  Cover(blurred, 0, length);
  Cover(At(textPanel), glass - blurHalfWidth, glass);
  Cover(At(contentImage), blurHalfWidth, length);
  for (const Panel& panel : {info, personalData})
    Cover(At(panel.group), showAdditionalPanelWidth - panel.inset, length - panel.inset);
}

// ---- the look of a type

void NotificationAnimationPopup::SetDefaultValues(const std::string& type) {
  KillTweens(this);
  auto category = CategoryOf(type);
  if (const auto* look = category && animationSettings ? animationSettings->GetCategoryData(*category) : nullptr)
    Recolor(*look);
  glass = 0;
  infoIsOpen = personalDataIsOpen = false;
  info.inset = personalData.inset = startAdditionalPanelWidth;
  const std::pair<CanvasGroup*, bool> groups[] = {{contentImage, true}, {closeButton, true},
                                                  {textPanel, false},   {contacts, false},
                                                  {info.group, false},  {personalData.group, false}};
  for (auto [group, shows] : groups) {
    KillTweens(group);
    SetActiveWithInteractable(group, shows);
  }
  if (infoButtonImg && animationSettings) infoButtonImg->SetPictureName(animationSettings->backButtonInfo);
  Arrange();
}

void NotificationAnimationPopup::Recolor(const NotificationCategory& look) {
  blurHalfWidth = look.blurHalfWidth;
  blurFullWidth = look.blurFullWidth;
  if (hangingBackground) hangingBackground->SetPictureName(look.popUpBackground);
  if (infoPanel) infoPanel->SetColor(look.halfImage);
  if (closeButtonImg) closeButtonImg->SetColor(look.closeButton);
  if (infoButtonImg) infoButtonImg->SetColor(look.infoButton);
  for (const auto& text : texts)
    if (text) text->SetColor(look.mainText);
  for (const auto& text : infoTexts)
    if (text) text->SetColor(look.infoTextColor);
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
  if (personalDataIsOpen) return;  // it stands in the text's place
  glass = 0;
  MoveGlass(blurHalfWidth);
  for (CanvasGroup* group : {textPanel.Get(), contacts.Get()}) {
    SetActiveWithInteractable(group, true);
    group->SetAlpha(0);
    FadeTo(group, 1, durationBlurMove);
  }
}

void NotificationAnimationPopup::HideInfoPanel(std::function<void()> callback) {
  infoIsOpen = false;
  MoveGlass(0);
  FadeTo(textPanel, 0, durationBlurMove);
  if (callback) CallLater(this, durationBlurMove, std::move(callback));
}

// ---- what takes its place

void NotificationAnimationPopup::ShowInfoTween() {
  if (personalDataIsOpen) return ShowPersonalDataTween();
  infoIsOpen = !infoIsOpen;
  infoIsOpen ? Open(info) : Close(info);
}

void NotificationAnimationPopup::ShowPersonalDataTween() {
  if (infoIsOpen) return;
  personalDataIsOpen = !personalDataIsOpen;
  personalDataIsOpen ? Open(personalData) : Close(personalData);
}

void NotificationAnimationPopup::Open(Panel& panel) {
  KillTweens(textPanel);
  KillTweens(contentImage);
  Show(panel, true);
  ShowCloseButton(false, 0.3f);
  MoveGlass(blurFullWidth);
  FadeTo(textPanel, 0, textShowHideDuration);
  textPanel->SetBlocksRaycasts(false);
  MovePanel(panel, showAdditionalPanelWidth, durationBlurMove);
  FadeTo(contentImage, faintContent, durationBlurMove);
  if (infoButtonImg && animationSettings) infoButtonImg->SetPictureName(animationSettings->backButtonArrow);
  InfoPanelAnim.Raise(true);
}

void NotificationAnimationPopup::Close(Panel& panel) {
  KillTweens(textPanel);
  KillTweens(contentImage);
  Show(panel, false);
  ShowCloseButton(true, 0.6f);
  MoveGlass(blurHalfWidth);
  FadeTo(textPanel, 1, durationBlurMove);
  textPanel->SetBlocksRaycasts(true);
  MovePanel(panel, startAdditionalPanelWidth, addedInfoTextHideDuration);
  FadeTo(contentImage, 1, durationBlurMove);
  if (infoButtonImg && animationSettings) infoButtonImg->SetPictureName(animationSettings->backButtonInfo);
  InfoPanelAnim.Raise(false);
}

void NotificationAnimationPopup::Show(Panel& panel, bool on) {
  KillTweens(panel.group);
  FadeTo(panel.group, on ? 1.0f : 0.0f, textShowHideDuration);
  panel.group->SetInteractable(on);
  panel.group->SetBlocksRaycasts(on);
}

void NotificationAnimationPopup::MovePanel(Panel& panel, float to, float seconds) {
  TweenValue(panel.group, panel.inset, to, seconds, [this, &panel](float inset) {
    panel.inset = inset;
    Arrange();
  }).SetEase(Ease::OutCubic);
}

void NotificationAnimationPopup::ShowCloseButton(bool on, float seconds) {
  if (!closeButton) return;
  KillTweens(closeButton);
  FadeTo(closeButton, on ? 1.0f : 0.0f, seconds);
  closeButton->SetInteractable(on);
  closeButton->SetBlocksRaycasts(on);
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

void NotificationAnimationPopup::InstaShowPersonalDataReset() {
  personalDataIsOpen = false;
  personalData.inset = startAdditionalPanelWidth;
  SetActiveWithInteractable(personalData.group, false);
  Arrange();
}

}  // namespace shell
