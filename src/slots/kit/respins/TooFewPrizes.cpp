#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace slots {

// Which prizes in a window count together: all, those that touch one another, or those in one row.
NAMED_ENUM(Together, Anywhere = 0, Touching = 1, InRow = 2)

namespace {

// In some games prizes need a certain number to pay or to start respins. If a spin brings fewer of them and wins
// nothing else, this step tells the player how many are missing, and animates those that are there. It does so the
// first few times, and later now and then, if hardly any are missing.
class TooFewPrizes : public SpinFeature {
 public:
  TooFewPrizes() : SpinFeature(When::AfterLines) {}
  void OnOpen() override { spins = 0; }
  Routine CoPlay(LineOutputPtr result) override {
    ++spins;
    const int least = need > 0 ? need : game->respins.need;
    const std::vector<int> cells = Best(*result);
    const int count = static_cast<int>(cells.size()), missing = least - count;
    const int fewest = together == Together::Touching ? 2 : 1;  // a single one touches nothing
    if (count < fewest || missing <= 0 || View()->Won().Total() > 0 || View()->IsFreeSpins() || result->HasBonus() ||
        View()->Steps().AreDue(When::WithBonus, *result))
      co_return;
    if (!words->Teach(term, {count, least})) {
      if (missing > std::max(1, least / 3) || spins <= rest) co_return;
      words->Say(term, {count, least});
    }
    spins = 0;
    for (int cell : cells) View()->Board().Animate(cell, SlotWinLineAnimationType::Short);
  }

 private:
  // The largest number of prizes that count together.
  std::vector<int> Best(const LineOutput& result) const {
    const int width = View()->Config()->reelsAmount;
    auto isNear = [&](int a, int b) {
      const int columns = std::abs(a % width - b % width), rows = std::abs(a / width - b / width);
      return together == Together::Anywhere || (together == Together::InRow ? rows == 0 : columns + rows == 1);
    };
    std::vector<int> best, left;
    for (int cell = 0; cell < static_cast<int>(result.Window.size()); ++cell)
      if (View()->IsPrize(result.Window[cell])) left.push_back(cell);
    while (!left.empty()) {
      std::vector<int> group{left.back()};
      left.pop_back();
      for (size_t i = 0; i < group.size(); ++i) {
        auto [from, to] = std::ranges::partition(left, [&](int cell) { return !isNear(group[i], cell); });
        group.insert(group.end(), from, to);
        left.erase(from, to);
      }
      if (group.size() > best.size()) best = group;
    }
    return best;
  }

  Asset<PrizeGame> game = field("game");
  Ref<Toast> words = field("words");
  std::string term = field("term", "Slot_TooFew");
  Together together = field("together");
  int need = field("need");     // how many prizes are needed, if game.json doesn't say it
  int rest = field("rest", 6);  // how many spins pass at least before the player is told again
  int spins = 0;
};

const Component::Known<TooFewPrizes> known;

}  // namespace
}  // namespace slots
