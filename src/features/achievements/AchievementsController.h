#pragma once
#include <functional>
#include <string>

#include "api/PatientOrder.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "core/prizes/PrizeNames.h"
#include "features/achievements/Achievements.h"
#include "models/AchievementsModel.h"

namespace features::achievements {

struct AchievementBonus {
  std::string BonusType = field("prize");
  int PrizeCount = field("prizeCount");
};

// What the kinds of prizes are: how they look and are called, and where they are used.
struct AchievementsPrize {
  static std::string Picture(const std::string& prize);            // of the casino's word
  static std::string NameOf(const std::string& prize, int count);  // "crystals"; "Crystal" if nobody says how many
  static bool IsStatus(const std::string& prize);                  // it lasts so many days
  static bool IsMoney(const std::string& prize);
  static PageId TargetPage(const std::string& prize);               // `None`: it is used nowhere
  static std::string ReceivingText(const AchievementBonus& prize);  // a whole sentence
};

// Asks for achievements. Their pages arrive in the model; everything else is for whoever asked.
class AchievementsController : public Manager {
 public:
  void UpdateAchievements(int pageId) { AskForPage(false, pageId); }
  void UpdateReceivedAchievements(int pageId) { AskForPage(true, pageId); }
  void LoadNextPage(bool isReceived);     // nothing while one is under way, and behind the last
  void UpdateCurrentAchievement(int id);  // anew, wherever it stands in the lists
  void UpdateNewPrizeData();
  Request DetailsOf(int id) const;
  // Asks for the prize of an achievement, once. The player reads what it was, wherever he is by then. `button` sleeps
  // until the casino has answered.
  void Collect(int id, ILoading* button = nullptr);
  bool IsCollecting() const { return collecting.IsUnderway(); }

  Event<bool> PageFailed;                // of the received ones
  Event<const Achievement&> PrizeAsked;  // how an achievement stands after its prize was asked for

 private:
  void OnCollected(int id, const ReqEvtArgs& answer);
  bool OnLookedUp(int id, const ReqEvtArgs& details);  // false: the prize wasn't given
  void ShowPrize(const AchievementBonus& prize);       // in a popup that leads to where it is used
  void AskForPage(bool isReceived, int pageId);
  void UpdateAppBonusesData(std::function<void()> done = {});
  Question all{this}, received{this}, newPrize{this}, profile{this}, refreshing{this};
  PatientOrder collecting{this, {"prize"}};
};

}  // namespace features::achievements
