#include "features/battles/BidCountdown.h"

#include <fmt/format.h>

#include "shell/timers/CountdownText.h"

namespace features::battles {
namespace {
const Component::Known<BidCountdown> known;
}

void BidCountdown::Run(const BidData& bid) {
  running = bid;
  whole = std::max(1.0, bid.SecondsLeft());
  shown = -1;
  const bool slides = digits && whole < 3600;  // they say no hours
  if (digits) digits->Host()->SetActive(slides);
  if (text) text->Host()->SetActive(!slides);
  if (slides) digits->SetDigitalTimer(bid.ExpiredAt);
  Show(bid.SecondsLeft());
}

void BidCountdown::Stop() {
  running.reset();
  if (digits) digits->KillTimer();
}

void BidCountdown::OnFrame() {
  if (!running) return;
  double left = running->SecondsLeft();
  Show(left);
  if (left > 0) return;
  Stop();
  Ended.Raise();
}

void BidCountdown::Show(double left) {
  if (bar) bar->SetFill(static_cast<float>(left / whole));
  int seconds = static_cast<int>(std::min<double>(left, std::numeric_limits<int>::max()));  // it may end in years
  if (!text || std::exchange(shown, seconds) == seconds) return;
  if (term.empty())
    return text->SetText(seconds < 3600 ? fmt::format("{:02}:{:02}", seconds / 60, seconds % 60)
                                        : CountdownText::TextOf(seconds));
  text->SetTerm(term);
  text->SetParameters({seconds});
}

}  // namespace features::battles
