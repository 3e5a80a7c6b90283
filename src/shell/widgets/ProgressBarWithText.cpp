/*
 * Draws progress as a bar with a caption, and dims the scene with a fog. The showing calls write
 * the bar and make its group visible; hiding fades the group and then empties caption and bar. The
 * fog is a component of its own: the one created last is what Instance returns, and it fades its
 * group between clear and dim.
 */
#include "shell/widgets/ProgressBarWithText.h"

#include "engine/base/Ratio.h"
#include "engine/data/Localization.h"
#include "engine/ui/Action.h"
#include "services/text/MoneyText.h"

namespace shell {
namespace {
const Component::Known<ProgressBarWithText> bar;
const Component::Known<FoggingNode> fog;
const Action::Known clickFog("Click", &FoggingNode::Click);
Ref<FoggingNode> theFog;
}  // namespace

void ProgressBarWithText::ShowProgressBar(const Decimal& current, const Decimal& max, bool animated) {
  isShown = true;
  SetProgressData(current, max);
  // A hide may still be fading, and its completion would empty the bar.
  fade.Kill();
  if (!canvasGroup) return;
  if (!animated) return canvasGroup->SetAlpha(1);
  fade = FadeTo(canvasGroup, 1, animationDuration);
  // The line already has its final width by now, so it goes back to empty and grows from there.
  SetProgressLine(0, max);
  SetProgressLine(current, max, true);
}

void ProgressBarWithText::ShowMoney(const Decimal& current, const Decimal& max) {
  ShowProgressBar(current, max, false);
  // Replaces the caption that ShowProgressBar has just written, so it must come after it.
  SetCaption(NumberFormatHelper::Instance().GetCurrencyFormat(current) + " " + Term(fromLocalizeKey) + " " +
             MoneyText(max));
}

void ProgressBarWithText::ShowProgressBar(int percentages, bool showText) {
  isShown = true;
  fade.Kill();
  if (canvasGroup) canvasGroup->SetAlpha(1);
  SetProgressLine(percentages, 100);
  if (showText) SetCaption(std::to_string(percentages) + "%");
}

void ProgressBarWithText::HideProgressBar(bool animated) {
  isShown = false;
  fade.Kill();
  if (!animated || !canvasGroup) return Empty();
  fade = FadeTo(canvasGroup, 0, animationDuration);
  fade.OnComplete([this] { Empty(); });
}

void ProgressBarWithText::Empty() {
  if (canvasGroup) canvasGroup->SetAlpha(0);
  SetProgressLine(0, 0);
  SetCaption("");
}

void ProgressBarWithText::SetProgressData(const Decimal& current, const Decimal& max) {
  const auto& numbers = NumberFormatHelper::Instance();
  SetCaption(numbers.GetCurrencyFormat(current) + " " + Term(fromLocalizeKey) + " " + numbers.GetCurrencyFormat(max));
  SetProgressLine(current, max);
}

void ProgressBarWithText::SetProgressLine(const Decimal& current, const Decimal& max, bool animated) {
  if (!content || !progressLine) return;
  // Little progress stays visible: a Ratio of 0.01 on a width of 300 gives 3, which the default
  // minWidth raises to 9.
  Vec2 size{std::max(minWidth, content->Size().x * Ratio(current, max)), progressLine->Rect().size.y};
  growth.Kill();
  if (!animated) return progressLine->SetRectSize(size);
  growth = SizeTo(progressLine, size, animationDuration);
  growth.SetEase(Ease::OutCubic);
}

void ProgressBarWithText::SetCaption(const std::string& text) {
  if (progressTextField) progressTextField->SetText(text);
}

void ProgressBarWithText::PlayCompleteAnimation() {
  if (shinyAnimation) shinyAnimation->Play();
}

// ---- fog

FoggingNode* FoggingNode::Instance() { return theFog; }

void FoggingNode::OnCreate() {
  theFog = this;
  if (!group) group = Get<CanvasGroup>();
  if (!group) return;
  group->SetAlpha(0);
  group->SetBlocksRaycasts(false);
}

void FoggingNode::SetActiveFog(bool active, float newDuration, float newEndValueAlpha, bool letsTouchesThrough) {
  // Zero keeps the former value. Others replace the fields, so they hold for later calls too: a
  // fog raised in 0.5 seconds also clears in 0.5.
  if (newDuration != 0) duration = newDuration;
  if (newEndValueAlpha != 0) endValueAlpha = newEndValueAlpha;
  if (!group) return;
  // Touches change at once, not when the fade ends.
  group->SetBlocksRaycasts(active && !letsTouchesThrough);
  fade.Kill();
  fade = FadeTo(group, active ? endValueAlpha : 0, duration);
}

}  // namespace shell
