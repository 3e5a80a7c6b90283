#pragma once
#include <optional>
#include <vector>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "features/jackpots/lottery/JackpotPage.h"
#include "features/jackpots/lottery/JackpotRecords.h"
#include "shell/buttons/BackButtons.h"
#include "shell/carousel/PagesCarousel.h"
#include "shell/lists/PagedList.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace features::jackpots {

// The panels of the rules, in their order.
NAMED_ENUM(JackpotRulesPagesId, Page1Prizes = 0, Page2HowGetCode = 1, Page3Rules = 2, Page4Winners = 3, Page5Codes = 4)

// A line of the winners: its prize, and the code that won it.
class JackpotWinnerTableItem : public Component {
 public:
  void Init(const JackpotTourPrizeData& prize);

 private:
  Ref<Image> icon = field("icon");
  Ref<Text> name = field("name"), code = field("code");
};

// The winners of every tour, a tab each. "tab": a template; "tour": names the one that shows.
class JackpotWinnersRulePart : public Component {
 public:
  static bool IsSuitable();  // before the first draw there are none
  void Ask();

 private:
  void Show(const JackpotWinnersData& fresh);
  void OpenTable(size_t index);
  Template tab = field("tab");
  Ref<Object> tabs = field("tabs");
  Ref<Text> tour = field("tour");
  Ref<shell::RecycledList> list = field("list");
  std::vector<Ref<shell::MarquellRulesPartButton>> buttons;
  JackpotWinnersData winners = Default<JackpotWinnersData>();
  Question asking{this};
};

// One code of the player, dimmed once it is out of the game.
class JackpotTicket : public Component {
 public:
  void UpdateData(int code, bool isActive, int length);

 private:
  Ref<Text> number = field("number");
  Ref<CanvasGroup> group = field("group");
};

// All codes of the player, as many as there are.
class JackpotTicketController : public Component {
 public:
  void OnStart() override;
  void TryUpdate();

 private:
  void Open();
  void Forget();
  void ShowCount(int codesOfHis);
  Ref<shell::RecycledList> list = field("list");
  Ref<Text> count = field("count");
  shell::PagedList<JackpotUserCodeData> codes;
  std::optional<JackpotTotalCodeData> shown;  // what the list stands for
  Question totals{this}, page{this};
};

// How many codes other players are ahead, and what multiplies the player's own. "levels": texts; "factors": of the
// levels.
class JackpotGetCodesRulePart : public Component {
 public:
  void Show();

 private:
  Ref<JackpotView> view = field("view");
  Ref<Text> ahead = field("ahead");
  std::vector<Ref<Text>> levels = field("levels");
  std::vector<int> factors = field("factors");
};

// How the lottery works: a carousel of panels. What opens it may name one.
class JackpotRulesSubPage : public shell::DefaultSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  void OnPanel(int index);
  void ShowTicketsLeft(JackpotRulesPagesId panel);
  Ref<shell::PagesCarousel> carousel = field("carousel");
  Ref<JackpotTourCodesInfoLayout> tours = field("tours");
  Ref<JackpotGetCodesRulePart> howToGet = field("howToGet");
  Ref<JackpotWinnersRulePart> winners = field("winners");
  Ref<JackpotTicketController> codes = field("codes");
  Ref<Text> ticketsLeft = field("ticketsLeft");
  Ref<Object> toNextCode = field("toNextCode");
};

// A button to the rules, opened at one of their panels. It is gone with the winners, as long as there are none.
class JackpotRulesButton : public shell::ClickComponent {
 public:
  void OnStart() override;

 protected:
  void OnClick() override;

 private:
  JackpotRulesPagesId panel = field("panel", JackpotRulesPagesId::Page1Prizes);
};

}  // namespace features::jackpots
