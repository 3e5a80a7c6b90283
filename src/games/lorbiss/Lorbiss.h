#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "slots/config/WeightedTable.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/prizes/PrizeSymbol.h"

// Lorbiss, a grand hotel with one lift: the middle reel, which is higher than the others. A trunk in it says what it
// holds: money, open doors, an upgrade for other guests or free games. With trunks on three reels it is opened.
namespace games::lorbiss {
using namespace slots;

inline constexpr int width = 5, middle = 2;
// A trunk is a wild, and so are an open door (`door`) and a trunk that has opened doors around it (`opener`).
inline constexpr int trunk = 0, door = 11, opener = 12;

// What a trunk holds, from the text that the casino sends for its cell: "Credits|300", "Jackpot|Mini", "Expand" or
// "FG1|8". During free spins "Extra|Expand|FG1|2" means "Expand" and 2 further free spins.
struct Promise {
  explicit Promise(const std::string& text);
  std::string what = "Wild", value;  // `value`: an amount, the name of a jackpot, or a number of free spins
  std::string more;                  // further free spins during free spins
  bool IsPrize() const { return what == "Credits" || what == "Jackpot"; }
};

struct PlayLorbissOutputParam : LineOutput {
  struct Changed {
    int Cell = field("to", -1), Symbol = field("id", door);
  };
  struct Service {                             // how porters change the window before lines are counted
    std::string Type = field("type");          // "expand" or "upgrade"
    std::vector<int> From = field("posfrom");  // the cells of trunks that open doors, or of symbols that are upgraded
    std::vector<Changed> To = field("poses");
  };
  std::optional<Service> Served = maybe("upd_exp");
  Decimal SumCredits = field("sum_credits");  // what trunks pay during free spins
  int WildCount = field("wild_count");        // how many trunks pay there

  PlayLorbissOutputParam();
  std::vector<int> Trunks(int reel = -1) const;  // the cells of trunks on this reel; -1: on all reels
};

class LorbissRules : public LineRules {
 public:
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override;
  std::vector<float> Stops(const LineOutput& output, std::vector<float> usual) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
};

class LorbissSlotView : public LineSlotView {
 public:
  // A trunk with the picture of what it holds. If `passes`, it only passes by on a spinning reel, and holds something
  // random.
  SlotIconWithMeta Dressed(const SlotIconWithMeta& trunk, bool passes);
  std::string Label(const std::string& sent) const;
  std::string MoreIn(const SlotIcon* shown) const;  // the further free spins in a trunk that `Dressed` has returned

 protected:
  void OnScatterAnimation(int reel, int row) override;

 private:
  struct Game {  // read from game.json
    using Chances = std::vector<std::pair<std::string, int>>;
    // What trunks that pass by hold, for the base game and each kind of free spins; and how many further free spins.
    std::map<std::string, Chances> promises = field("promises");
    Chances passingMore = field("passingMore");
  };
  Asset<Game> own = field("game");
  struct Trunk : SlotIcon {
    std::string more;
  };
  std::map<std::string, Trunk> icons;
};

class LorbissSymbol : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void OnCreate() override;
  void UpdateData(const SlotIconWithMeta* data) override;

 private:
  void ShowMore(const SlotIcon* icon);
  Ref<Object> badge;  // says how many free spins it adds
  Ref<LorbissSlotView> slot;
  ReelBase* place = nullptr;  // the reel on which it stands; a twin has none
};

// Shows how trunks change the window: porters run out of them and open doors, which are wild, or pick ordinary symbols,
// all of which then become more valuable ones.
class Porters : public CellStep {
 public:
  void OnSpinCancelled() override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  using Output = std::shared_ptr<const PlayLorbissOutputParam>;
  Routine CoSpread(Output result);
  Routine CoSendBothWays(Output result);
  Routine CoRise(Output result);
  Routine CoPick(Output result, int from, int cell);
  void Send(const Template& porter, int from, int to);
  Routine CoBecome(std::vector<CellChange> changes);
  void Frame(int cell);
  void HideFrames();

  Template porter = field("porter"), picker = field("picker");  // who opens doors, and who picks symbols
  float beat = field("beat", 0.4f);  // how long a symbol plays its animation before something follows
  float flight = field("flight", 0.6f), arc = field("arc", 150.0f);
  float row = field("row", 0.22f);  // between the doors of one row and those of the next
  float settle = field("settle", 0.7f);
  std::set<int> picked;  // the symbols that were picked in this spin
};

// Pays the money and jackpots in trunks.
class Gifts : public CellStep {
 public:
  Gifts() : CellStep(When::BeforeLines) {}
  Decimal WinAmount(const LineOutput& output) const override;
  Routine CoPlay(LineOutputPtr result) override;

 private:
  float beforeLines = field("beforeLines", 0.3f);
};

}  // namespace games::lorbiss
