#include "features/turbo/text/TurboGameTextModePanel.h"

#include "core/ControllersManager.h"
#include "engine/ui/UIExtensions.h"
#include "features/turbo/TurboGameManager.h"
#include "slots/game/SlotGame.h"

namespace features::turbo {
namespace {
const Component::Known<TurboGameTextModePanel> known;
}

void TurboGameTextModePanel::OnStart() {
  turbo = GetController<TurboGameManager>();
  missClickButton->Clicked.Subscribe(this, &TurboGameTextModePanel::Skip);
  top->ReplayClicked.Subscribe(this, [this](const TextModeSpinData& spin) { ReplayClicked.Raise(spin); });
  top->Host()->SetActive(false);
}

// On reels, that is: a game without them has nothing to show it on.
bool TurboGameTextModePanel::CanReplay() const {
  return turbo && dynamic_cast<slots::SlotGame*>(turbo->Game()) && turbo->ReplayPossible(turbo->CurrentGameName());
}

// While rows come, nothing pulls the list back: it would glide on past its newest row.
void TurboGameTextModePanel::LetScroll(bool on) {
  scroll->StopMovement();
  scroll->movement = on ? ScrollView::Movement::Clamped : ScrollView::Movement::Unrestricted;
  scroll->draggable = on;
  bar->SetInteractable(on);
}

void TurboGameTextModePanel::Show(bool on) {
  KillTweens(group.Get());
  group->SetInteractable(on);
  group->SetBlocksRaycasts(on);
  if (!on) return group->SetAlpha(0);
  // The game's own background, without its reels.
  auto* behind = turbo && turbo->Game() ? turbo->Game()->Host()->Child("Background/Regular") : nullptr;
  if (auto* picture = behind ? behind->Get<Image>() : nullptr) cover->SetPicture(picture->GetPicture());
  else cover->SetColor(Color::Parse("#35146B"));
  titleText->SetTerm(CanReplay() ? "TurboTextHintReplay" : "TurboTextHint");
  title->SetAlpha(items.empty() ? 1 : 0);
  FadeTo(group.Get(), 1, fadeDuration);
}

// ---- a spin

void TurboGameTextModePanel::Add(TextModeSpinData spin) {
  spin.SpinDateTime = DateTime::Now().Text("HH:mm:ss");
  if (!Host()->IsActiveInTree()) return ItemAnimationFinished.Raise();  // nobody sees it, and the bet must end
  CoAdd(std::move(spin));
}

Routine TurboGameTextModePanel::CoAdd(TextModeSpinData spin) {
  if (title->GetAlpha() > 0) FadeTo(title.Get(), 0, fadeDuration);
  Object* content = scroll->Content();
  LetScroll(false);
  content->SetPosition({0, 0});
  if (!items.empty()) co_await MoveYTo(content, -pitch, scrollDuration).SetEase(Ease::OutCubic);

  const auto* big = bigWinConfig->Find(slots::BigWinPopupType::BigWin);
  bool isBig = big && spin.GetMultiplier() >= big->value;
  currentItem = (isBig ? bigRow : row).Build<TurboGameTextModeItem>(content);
  currentItem->Host()->SetAsFirst();
  content->SetPosition({0, 0});
  currentItem->ReplayClicked.Subscribe(this, [this](const TextModeSpinData& asked) { ReplayClicked.Raise(asked); });
  currentItem->AnimationFinished.Subscribe(this, &TurboGameTextModePanel::OnRowFinished);
  items.emplace_back(currentItem);
  if (std::ssize(items) > std::max(1, turbo->GetTextModeMaxRowCount())) {
    items.front()->Host()->Destroy();
    items.erase(items.begin());
  }
  ItemAnimationBegun.Raise();
  currentItem->Show(spin, CanReplay(), turbo->CurrentTimeScale());
}

void TurboGameTextModePanel::Skip() {
  if (currentItem) currentItem->Skip();
}

Routine TurboGameTextModePanel::CoFinishRow() {
  currentItem->AnimationFinished.Drop(this);
  bool isFirst = !top->Host()->IsActive();
  if (currentItem->IsGreat() && (isFirst || currentItem->Data().PlayPrize > top->Data().PlayPrize)) {
    if (isFirst) {
      top->Host()->SetActive(true);
      top->Paste(currentItem->Data(), CanReplay());
      std::erase(items, currentItem);
      currentItem->Host()->Destroy();
    } else {
      co_await CoChangePlaces();
    }
  }
  ItemAnimationFinished.Raise();
}

// The new best win goes above the list, and the one that stood there into its row.
Routine TurboGameTextModePanel::CoChangePlaces() {
  TextModeSpinData best = currentItem->Data(), former = top->Data();
  top->Hide();
  currentItem->Hide();
  Tween up = Fly(currentItem->Host(), top->Host(), best);
  Fly(top->Host(), currentItem->Host(), former);
  co_await up;
  for (const auto& one : std::exchange(flying, {}))
    if (one) one->Destroy();
  top->Paste(best, CanReplay());
  currentItem->Paste(former, CanReplay());
}

Tween TurboGameTextModePanel::Fly(const Object* from, const Object* to, const TextModeSpinData& spin) {
  auto* row = bigRow.Build<TurboGameTextModeItem>(Host());
  row->Paste(spin, false);
  row->Host()->SetSize(from->Size());
  row->Host()->SetWorldPosition(from->WorldPosition());
  flying.emplace_back(row->Host());
  return MoveWorldTo(row->Host(), to->WorldPosition(), flyDuration * turbo->CurrentTimeScale()).SetEase(Ease::InBack);
}

void TurboGameTextModePanel::Clear() {
  StopRoutines();
  for (const auto& one : std::exchange(flying, {}))
    if (one) one->Destroy();
  for (const auto& one : std::exchange(items, {}))
    if (one) one->Host()->Destroy();
  currentItem = nullptr;
  LetScroll(true);
  top->Host()->SetActive(false);
}

}  // namespace features::turbo
