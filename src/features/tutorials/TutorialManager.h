#pragma once
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "features/referral/ReferralProxy.h"
#include "features/tutorials/TutorialRecords.h"
#include "lobby/interfaces/LobbyInterfaces.h"

namespace features::tutorials {

class TutorialHint;

// Follows what happens in the client and shows the first hint that is ready, each once. What was seen stands on the
// device and, where the market wants it, at the casino.
class TutorialManager : public Manager, public ITutorialManager {
 public:
  bool IsActiveTutorial() const override { return isActive; }
  void SetActiveTutor(bool active) override;  // the player's own switch
  Event<bool> Switched;

  void AddTarget(const std::string& name, Object* highlight, const std::vector<Ref<Button>>& buttons) override;
  void OnLobbyCreated() override;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  static std::string GetTutorialPrefName(const std::string& id) { return "TutorialIsEnded_" + id; }

 private:
  void Listen();
  TutorialEvent Arrival() const;
  void Happen(TutorialEvent event);
  void CheckTutorialsToCompleted();
  void CheckSoon();
  static bool IsForHim(const TutorialStaticData& one);   // some are for guests alone, or for players alone
  bool IsItsTurn(const TutorialDynamicData& one) const;  // the hints before it have ended
  bool IsReady(const TutorialDynamicData& one) const;
  bool HasEnded(const std::string& id) const;
  bool KnowsSeen() const;
  bool IsPageFree() const;  // he has opened nothing over it, nor is he on his way to another
  void Show(TutorialDynamicData& one);
  void SetTutorialEnded(TutorialDynamicData& one);
  void Report(const std::string& id);
  void OnPlayerChanged();
  void Remember() const;
  void OnProfileUpdated();
  void TakeSeen(const Json& seen);
  void TellReferralCount();

  Asset<TutorialsContainer> container = field("tutorials");
  std::vector<TutorialDynamicData> tutorials;  // filled once
  TutorialDynamicData* current = nullptr;      // the one that is open
  Ref<TutorialHint> open;
  GameLocationEventData location = Default<GameLocationEventData>();
  bool isActive = false, isAvailable = false, keepsLocally = false;
  long long profileId = 0;  // whose list was asked for
  long long owner = -1;     // the player who has seen the hints that have ended
  Question asking{this};
  Tween afterLoading, soon;
  referral::ReferralProxy referralProxy;
};

}  // namespace features::tutorials
