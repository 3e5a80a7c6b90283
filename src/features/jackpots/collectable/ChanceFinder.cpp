/*
 * Turns a row of one-digit fields into a filter for chances. Each field keeps a number or -1 and
 * reports what was typed; the finder moves the caret on and raises Changed once typing rests.
 * Setting a number from code is silent, so only typing starts that pause.
 */
#include "features/jackpots/collectable/ChanceFinder.h"

namespace features::jackpots {
namespace {

const Component::Known<CollectableJackpotInputFieldDigit> digit;
const Component::Known<ChanceFinder> known;

}  // namespace

void CollectableJackpotInputFieldDigit::OnCreate() {
  inputField->Changed.Subscribe(this, &CollectableJackpotInputFieldDigit::OnWritten);
}

void CollectableJackpotInputFieldDigit::SetNumber(int value) {
  number = value;
  inputField->SetTextSilently(value < 0 ? "" : std::to_string(value));  // the "-" stands there while it is empty
}

// What was typed last counts: it stands before the caret.
void CollectableJackpotInputFieldDigit::OnWritten(std::string text) {
  size_t caret = static_cast<size_t>(inputField->GetCaret());
  // With "47" and the caret at 1 the 4 was typed last, at 2 the 7. A caret at 0 takes the last
  // character, and one beyond the text is cut to its length.
  char typed = text.empty() ? '-' : caret == 0 ? text.back() : text[std::min(caret, text.size()) - 1];
  SetNumber(typed >= '0' && typed <= '9' ? typed - '0' : -1);
  DigitChanged.Raise();
}

void ChanceFinder::OnCreate() {
  for (size_t i = 0; i < digits.size(); ++i) digits[i]->DigitChanged.Subscribe(this, [this, i] { OnDigit(i); });
  clear->Clicked.Subscribe(this, [this] {
    // An empty filter has nothing to clear, so the listeners aren't troubled.
    if (Filter().empty()) return;
    Clear();
    Changed.Raise();
  });
}

bool ChanceFinder::Fits(const std::string& filter, const std::string& digits) {
  // Lengths must match too: "---01-7--" fits "555019700" but not "555029700". An empty filter fits
  // everything.
  return std::ranges::equal(filter, digits, [](char wanted, char digit) { return wanted == '-' || wanted == digit; }) ||
         filter.empty();
}

std::string ChanceFinder::Filter() const {
  std::string filter;
  for (const auto& one : digits) filter += one->Number() < 0 ? '-' : static_cast<char>('0' + one->Number());
  // Nothing but dashes counts as no filter at all.
  return filter.find_first_not_of('-') == filter.npos ? "" : filter;
}

void ChanceFinder::Clear() {
  // A pause still running would raise Changed after the fields were emptied.
  pause.Kill();
  for (const auto& one : digits) one->SetNumber(-1);
}

void ChanceFinder::OnDigit(size_t index) {
  if (digits[index]->Number() >= 0 && index + 1 < digits.size()) digits[index + 1]->Activate();
  pause.Kill();
  // Each digit restarts the half second, so several typed in a row raise Changed once.
  pause = CallLater(this, 0.5f, [this] { Changed.Raise(); });
}

}  // namespace features::jackpots
