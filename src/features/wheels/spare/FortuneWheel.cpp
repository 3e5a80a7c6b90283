#include "features/wheels/spare/FortuneWheel.h"

#include "shell/pages/IPageNavigator.h"
#include "shell/popups/ReadyPopups.h"

namespace features::wheels {
namespace {

const Component::Known<WheelOfFortunePrizeView> view;
const Component::Known<WheelOfFortunePrizeViewController> sector;
const Component::Known<WheelOfFortuneLampView> lamp;
const Component::Known<WheelOfFortunePopupButton> button;
const Component::Known<SectorSecretWheel> shutters;

Vec2 Turned(Vec2 way, float degrees) {
  float angle = degrees * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle);
  return {way.x * c - way.y * s, way.x * s + way.y * c};
}

}  // namespace

void WheelOfFortunePrizeView::Set(const std::string& title, const std::string& picture, const std::string& count,
                                  const std::string& text) {
  if (name) name->SetText(title);
  if (icon && !picture.empty()) icon->SetPictureName(picture);
  if (amount) amount->SetText(count);
  if (description) description->SetText(text);
}

void WheelOfFortunePrizeViewController::OnCreate() {
  SetType(type);
  if (currentView) currentView->Set(name, icon, amount, description);
}

void WheelOfFortunePrizeViewController::SetType(const std::string& wanted) {
  currentView = nullptr;
  for (auto* one : Host()->GetAllBelow<WheelOfFortunePrizeView>(Inactive::Include)) {
    bool isIt = !currentView && one->IsFor(wanted);
    one->Host()->SetActive(isIt);
    if (isIt) currentView = one;
  }
}

void WheelOfFortuneLampView::ToState(WheelOfFortuneLampState wanted) {
  motion->StopAll();
  motion->Play(NameOf(wanted));
}

void WheelOfFortunePopupButton::OnCreate() {
  Ref(Get<Button>())->Clicked.Subscribe(this, [this] { OpenPage(pageId); });
}

void SectorSecretWheel::OnCreate() {
  Vec2 centre = centerPoint->Rect().position;
  left = leftBlade->Rect().position - centre;
  right = rightBlade->Rect().position - centre;
  leftTurn = leftBlade->Rect().rotation;
  rightTurn = rightBlade->Rect().rotation;
}

void SectorSecretWheel::Place(float part, float further) {
  opened = part;
  Vec2 centre = centerPoint->Rect().position;
  auto place = [&](Object* blade, Vec2 way, float turn, float degrees) {
    float radius = std::max(way.Length(), 0.001f);
    blade->SetPosition(centre + Turned(way, degrees) * ((radius + further) / radius));
    blade->SetRotation(turn + degrees);
  };
  place(leftBlade, left, leftTurn, part * openAngle);
  place(rightBlade, right, rightTurn, -part * openAngle);
}

Tween SectorSecretWheel::PlayAnimation(bool show, float duration) {
  swing.Kill();
  swing = TweenValue(this, opened, show ? 1 : 0, duration,
                     [this, show](float part) { Place(part, show || part <= 0 ? 0 : diffRadius); });
  return swing;
}

void SecretWheelSectorsConfig::SetImage(int index, Image* mask, Image* leftBlade, Image* rightBlade) const {
  auto found = std::ranges::find(configs, index, &SecretWheelSectorConfig::Number);
  if (found == configs.end()) return;
  mask->SetPictureName(found->MaskImage);
  leftBlade->SetPictureName(found->LeftBlade);
  rightBlade->SetPictureName(found->RightBlade);
}

}  // namespace features::wheels
