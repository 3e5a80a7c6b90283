#pragma once
#include <functional>
#include <optional>

#include "engine/base/DateTime.h"
#include "engine/base/Ref.h"
#include "engine/motion/Tween.h"

namespace core {

// What money depends on, such as a price, a limit or an offer, is true only for a while. This is the one rule for when
// the casino is asked for it again: when a page shows it, and then as long as the page does, each time that it has
// grown old, its own end has come, or the player is back in the client. While he isn't there, nobody asks.
//
//   FreshTerms terms{[this] { Ask(); }};
//   terms.Watch();         // the page opens
//   terms.Heard(endDate);  // the answer has come
//   terms.Leave();         // the page closes
class FreshTerms : public Owner {
 public:
  explicit FreshTerms(std::function<void()> ask, double lifetime = 60);  // in seconds
  void Watch();                                                          // asks, and goes on asking until `Leave`
  void Follow();                                                         // the same, but asks now only if they are old
  void Leave();
  void Renew();                                  // asks once if they are old, or have never come
  void Heard(std::optional<DateTime> end = {});  // `end`: when they stop being true (UTC or local), if that is known
  void Forget() { until.reset(); }               // they may have changed: they aren't fresh until they come again
  bool AreOld() const;                           // they have come, and too long ago
  bool AreFresh() const { return until && !AreOld(); }

 private:
  void Ask();
  void OnBack(float) { Check(); }
  void Check();
  void CheckIn(double seconds);

  std::function<void()> ask;
  double lifetime;
  std::optional<double> until;  // on a clock that goes on while the phone sleeps
  bool isWatched = false;
  Tween next;
};

}  // namespace core
