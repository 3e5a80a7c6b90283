#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/events/JackpotBackButtonClickedEvent.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/jackpots/lottery/JackpotDrum.h"
#include "features/jackpots/lottery/JackpotView.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultPage.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/timers/DigitalTimerAnimation.h"

namespace features::jackpots {

std::string TourName(int number, const std::string& term = "JackpotTourNumber");  // "ROUND II"

// A state of the lottery, as the page shows it. Data besides those of a sub-page: "statusesToShow" (the casino's
// words).
class JackpotSubPage : public shell::DefaultSubPage {
 public:
  virtual bool IsSuitable() const;
  virtual bool IsOver() const { return false; }      // the casino will say soon what comes next
  virtual bool IsOutdated() const { return false; }  // it shows something that has changed since, and begins anew
  Event<> NeedUpdate;                                // its moment is over: there should be news

 protected:
  std::vector<std::string> statusesToShow = field("statusesToShow");
};

// Before a tour: how long until it begins, or that it will.
class CountdownJackpotSubPage : public JackpotSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  bool IsSuitable() const override;
  bool IsOver() const override { return !Next().date; }

 private:
  struct Start {
    std::optional<DateTime> date;  // nothing: not known yet, or passed
    int tour;
  };
  Start Next() const;
  void Show();
  void OnTimeIsUp();
  Ref<Text> title = field("title"), countdownTitle = field("countdownTitle");
  Ref<shell::DigitalTimerAnimation> timer = field("timer");
  Ref<Object> countdown = field("countdown"), comingSoon = field("comingSoon"), rulesButton = field("rulesButton");
};

// A row for each tour, and how many codes it has: the one that runs is marked. "row": a template with "Name", "Codes"
// and "Mark"; "tourName": the term that names one.
class JackpotTourCodesInfoLayout : public Component {
 public:
  void Init();

 private:
  Template row = field("row");
  Ref<Object> rows = field("rows");
  std::string tourName = field("tourName", "JackpotTourNumber");
};

// Of other players, before his.
std::string CodesAhead(const JackpotProgressData& progress, const char* term = "JackPot_Page_04");

// While codes are earned. Others get some, too, until none are left and the draw begins.
class JackpotProgressSubPage : public JackpotSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  bool IsOver() const override { return true; }

 private:
  void Show();
  Ref<Text> ahead = field("ahead"), ticketsLeft = field("ticketsLeft"), whatIsLeft = field("whatIsLeft"),
            prize = field("prize");
  Ref<JackpotTourCodesInfoLayout> tours = field("tours");
  Ref<JackpotView> presenter = field("presenter");
};

// The draw. "codes": of all players, and his own; "watch": a broadcast, once it has begun; "untilLive": how long until
// then.
class JackpotLotteryDrumSubPage : public JackpotSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  bool IsSuitable() const override;
  bool IsOutdated() const override;

 private:
  void ShowCodes();
  void OnWatch();
  Routine CoOfferBroadcast();
  Ref<JackpotLotteryDrum> drum = field("drum");
  Ref<Text> title = field("title"), dates = field("dates"), codes = field("codes"), untilLive = field("untilLive");
  Ref<Object> codesBlock = field("codesBlock");
  Ref<Button> watch = field("watch");
  Question asking{this};
  bool isLive = false;  // it follows a draw that runs
};

// The result of a draw that the player has seen. Leaving it tells the casino so. Data: "icon", "cups", "code", "prize",
// "words", "winner" (what shows for whoever won), "done", "motion" (plays "show").
class JackpotWinCodeSubPage : public JackpotSubPage {
 public:
  void Activate(const Param& param) override;
  bool IsSuitable() const override;
  bool Close();  // false: it was closed before, and is still there
  void OnDone();

 private:
  Ref<Image> icon = field("icon");
  Ref<JackpotWinCodeHolder> cups = field("cups");
  Ref<Text> prize = field("prize"), words = field("words");
  Ref<Object> winner = field("winner");
  Ref<TweenAnimation> motion = field("motion");
  int tourId = 0;
  bool wasClosed = false;
};

// The lottery: whichever of its states the casino tells. "nothing": what shows when there is no lottery.
class JackpotPage : public shell::DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  ISubPage* TryActivateMainSubPage() override;

 private:
  void Refresh();
  void OnNews(bool came);
  void AskAgain(bool isLate);
  void OnBack(const JackpotBackButtonClickedEvent& event);
  JackpotSubPage* GetSuitablePage() const;
  Ref<shell::LoadingContent> loadingContent = field("loadingContent");
  Ref<Object> nothing = field("nothing");
  std::vector<Ref<JackpotSubPage>> states;  // the first that suits shows
  Tween again;
  float pause = 1;  // seconds; they grow
  bool isOpening = false;
};

}  // namespace features::jackpots
