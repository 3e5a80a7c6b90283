#include "api/Asking.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/sparks/SparkRequests.h"
#include "features/sparks/SparksPages.h"
#include "services/text/NumeralEndingHelper.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/DefaultSubPage.h"

// How sparks are won, with the casino's numbers of today.
namespace features::sparks {
namespace {

NAMED_ENUM(SparksRulesTextType, None = 0, HuntSpark = 1, LumbrinAmountSpark = 2, LumbrinUpdate = 3,
           SparklingSlotAmountBet = 4, MultiplicatorTop10 = 5, MultiplicatorTop100 = 6, MultiplicatorTop1000 = 7,
           MaxMultiplicatorTop = 8, SparksRaffle = 9, StepDailyActivity = 10, ActivityMultiplierByDays = 11)
NAMED_ENUM(MultiplierSparkType, None = 0, ActivityDay = 1, Leadership = 2)

struct SparksConfiguration {
  struct Interval {
    float HoursInterval = field("hoursInterval"), Amount = field("amount");
  };
  struct Gain {
    float Grand = field("grand"), Major = field("major"), Minor = field("minor");
  };
  struct Miner {
    float MaxMinerMultiplier = field("maxMinerMultiplier");
    Gain MinerGain = field("minerGain");
  };
  struct Example {
    int Days = field("days");
    float Multiplier = field("multiplier");
  };
  struct Daily {
    float MultiplierRate = field("multiplierRate");
    std::vector<Example> Examples = field("examples");
  };
  struct Raffle {
    int Days = field("daysInterval");
  };
  struct Slot {
    int MaxBets = field("maxBets");
  };
  Interval SparkHunt = field("sparkHunt"), Lumbrin = field("lumbrin");
  Miner MinerMultiplier = field("minerMultiplier");
  Daily DailyActivityMultiplier = field("dailyActivityMultiplier");
  Raffle SparksRulesRaffleData = field("raffle");
  Slot SparksRulesSparklingSlotData = field("sparklingSlot");
};

// The endings that go with a count, as terms.
struct NumeralEndingHelperValue {
  std::string oneAmount = field("oneAmount"), fewAmount = field("fewAmount"), aLotAmount = field("aLotAmount");

  std::string For(double number) const {
    auto word = [](const std::string& term) { return Term(term); };
    NumeralEndingHelper ending(word(aLotAmount), word(fewAmount), word(oneAmount));
    return ending.GetTicketLeftEnding(static_cast<int>(number));
  }
};

// One line of the rules.
class SparksRulesTextItem : public Component {
 public:
  void SetText(const SparksConfiguration& config) {
    std::vector<FormatValue> values;
    auto add = [&](float number) { values.emplace_back(Json(number).Text()); };
    auto counted = [&](float number) {
      size_t ending = values.size() / 2;
      add(number);
      values.emplace_back(ending < endings.size() ? endings[ending].For(number) : "");
    };
    switch (textType) {
      case SparksRulesTextType::HuntSpark:
        counted(config.SparkHunt.Amount);
        counted(config.SparkHunt.HoursInterval);
        break;
      case SparksRulesTextType::LumbrinAmountSpark:
        counted(config.Lumbrin.Amount);
        counted(config.Lumbrin.HoursInterval);
        break;
      case SparksRulesTextType::SparklingSlotAmountBet:
        add(float(config.SparksRulesSparklingSlotData.MaxBets));
        break;
      case SparksRulesTextType::MultiplicatorTop10: {
        const auto& gain = config.MinerMultiplier.MinerGain;
        add(gain.Grand);
        add(gain.Major);
        add(gain.Minor);
        break;
      }
      case SparksRulesTextType::MaxMultiplicatorTop:
        add(config.MinerMultiplier.MaxMinerMultiplier);
        break;
      case SparksRulesTextType::SparksRaffle:
        counted(float(config.SparksRulesRaffleData.Days));
        break;
      case SparksRulesTextType::StepDailyActivity:
        add(config.DailyActivityMultiplier.MultiplierRate);
        break;
      case SparksRulesTextType::ActivityMultiplierByDays: {
        const auto& examples = config.DailyActivityMultiplier.Examples;
        if (examples.size() < 3) return Host()->SetActive(false);  // the casino names none
        for (size_t i = 0; i < 3; ++i) {
          add(float(examples[i].Days));
          add(examples[i].Multiplier);
        }
        break;
      }
      default:
        break;
    }
    Host()->SetActive(true);
    Need<Text>()->SetText(FormatList(Term(localizationKey), values));
  }

 private:
  std::string localizationKey = field("localizationKey");
  SparksRulesTextType textType = field("textType", SparksRulesTextType::None);
  std::vector<NumeralEndingHelperValue> endings = field("numeralEndingHelperValues");
};
const Component::Known<SparksRulesTextItem> item;

// A sentence with one of the player's own multipliers.
class MultiplierItemRules : public Component {
 public:
  void SetText(const MainSparksData& data) {
    float number = type == MultiplierSparkType::ActivityDay ? data.DailyMultiplier : data.MinerMultiplier;
    Need<Text>()->SetText(Format(Term(term), Json(number).Text()));
  }

 private:
  std::string term = field("term");
  MultiplierSparkType type = field("type", MultiplierSparkType::None);
};
const Component::Known<MultiplierItemRules> multiplier;

// Data: "main", the tab that knows the player's multipliers.
class SparksRules : public DefaultSubPage {
 public:
  void OnStart() override { main->MainDataReceived.Subscribe(this, &SparksRules::SetData); }

  void Activate(const Param& param) override {
    DefaultSubPage::Activate(param);
    question.Ask(SparkRequests::GetSparksRulesConfigurations(), [this](const ReqEvtArgs& answer) {
      auto config = ReadAnswer<SparksConfiguration>(answer);
      if (!config) return TellRefusal(answer);
      for (auto* line : GetAllBelow<SparksRulesTextItem>(Inactive::Include)) line->SetText(*config);
    });
  }
  void Deactivate() override {
    DefaultSubPage::Deactivate();
    question.LetGo();
  }

 private:
  void SetData(const MainSparksData& data) {
    for (auto* one : GetAllBelow<MultiplierItemRules>(Inactive::Include)) one->SetText(data);
  }
  Ref<SparksMainPage> main = field("main");
  Question question{this};
};
const Component::Known<SparksRules> rules;

}  // namespace
}  // namespace features::sparks
