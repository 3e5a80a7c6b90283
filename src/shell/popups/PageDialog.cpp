#include "shell/popups/PageDialog.h"

#include "core/ControllersManager.h"
#include "engine/ui/Settling.h"
#include "engine/ui/UIExtensions.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {
const Component::Known<PageDialog> known;
constexpr float flight = 0.7f, inRow = 0.7f;  // seconds; its size there
}  // namespace

void PageDialog::OnCreate() {
  group = Get<CanvasGroup>();
  SetActiveWithInteractable(group, false);
  for (Button* button : {close.Get(), beside.Get(), on.Get()})
    if (button) button->Clicked.Subscribe(this, &PageDialog::Hide);
  if (flies) rest = flies->Rect().position;
}

void PageDialog::OnStart() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator) return;
  navigator->PageChanged.Subscribe(this, [this](IPage*) { Vanish(); });
  navigator->SubPageChanged.Subscribe(this, [this](ISubPage*) { Vanish(); });
}

void PageDialog::Show(std::optional<Vec2> from) {
  isShown = true;
  SetClosable(true);
  SetActiveWithInteractable(group, true);
  group->SetAlpha(0);
  motion.Kill();
  motion = Sequence(this);
  origin = flies ? from : std::nullopt;
  motion.Append(FadeTo(group, 1, origin ? flight : 0.2f));
  if (origin) {
    flies->SetScale(inRow);
    flies->SetWorldPosition(*from);
    motion.Join(ScaleTo(flies, 1, flight));
    motion.Join(MoveTo(flies, rest, flight).SetEase(Ease::OutCubic));
    return;
  }
  motion.Join(ScaleTo(plate, 1, 0.25f).SetEase(from ? Ease::OutCubic : Ease::OutBack));
  plate->SetScale(from ? 0.3f : 0.92f);
  if (!from) return plate->SetPosition({});
  plate->SetWorldPosition(*from);
  motion.Join(MoveTo(plate, {}, 0.25f).SetEase(Ease::OutCubic));
}

void PageDialog::Hide() {
  if (!std::exchange(isShown, false)) return;
  group->SetInteractable(false);
  group->SetBlocksRaycasts(false);
  Settling::Uncovered.Raise();
  motion.Kill();
  motion = Sequence(this);
  motion.Append(FadeTo(group, 0, origin ? flight : 0.15f));
  if (origin) {
    motion.Join(ScaleTo(flies, inRow, flight));
    motion.Join(MoveWorldTo(flies, *origin, flight));
  }
  Closed.Raise();
}

void PageDialog::Vanish() {
  if (!std::exchange(isShown, false)) return;
  motion.Kill();
  SetActiveWithInteractable(group, false);
  Closed.Raise();
}

void PageDialog::SetClosable(bool on) {
  if (close) close->Host()->SetActive(on);
  if (beside) beside->SetInteractable(on);
}

}  // namespace shell
