#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/scene/Component.h"

namespace slots {

// Words that tell the player what has just happened, long enough to be read; they don't delay the game, and go as the
// next spin begins. `slots/HintToast` explains, `slots/BannerToast` is shorter and louder. Of those that find their
// place themselves, on an empty part of the screen, one shows at a time.
class Toast : public Component {
 public:
  // Its own term, unless another is given.
  void Say(const std::string& term = {}, std::vector<FormatValue> values = {});
  // Says it only the first few times. False: it isn't said any more.
  bool Teach(const std::string& term = {}, std::vector<FormatValue> values = {});
  void Hide();
  void Forget();  // the game closes: the next player reads them again

 private:
  void FindPlace();
  bool findsPlace = field("findsPlace", false);
  std::vector<Ref<Object>> keepsFree = field("keepsFree");  // the places of things that come while it can be read
  int showTimes = field("showTimes", 3);
  float largest = 0;                  // letters, where there is room
  std::map<std::string, int> taught;  // so often, by term
};

}  // namespace slots
