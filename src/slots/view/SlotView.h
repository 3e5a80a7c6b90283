#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/IActivatable.h"
#include "core/Names.h"
#include "engine/base/Param.h"
#include "engine/scene/Component.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/game/WinTracker.h"
#include "slots/reels/IReelsSpinner.h"
#include "slots/view/IBigWinPopup.h"
#include "slots/view/ReelShadow.h"

namespace services {
class AudioManager;
}

namespace slots {

// The base of every slot's view: reels, shadow and big win. A round calls these hooks; a game's own
// view overrides what it shows, and calls the base first.
class SlotView : public Component {
 public:
  SlotView();
  ~SlotView() override;
  void OnCreate() override;
  void OnStart() override;

  virtual void Init(SlotDataStorage* storage, GameName name);
  void InitWithoutReels(SlotDataStorage* storage, GameName name);
  virtual void DestroyGame();  // the game closes; it may be initialised again

  // ---- a spin
  virtual void SpinReels();
  // The result of this spin, as the game's own record; `reelStopCallback` hears of each reel that stops.
  virtual void SetFinalSymbols(const Param& output, std::function<void(int)> reelStopCallback);
  virtual void SetFinalSymbols(const std::vector<int>& symbols);
  // From here to the lines a result stands in the storage. Reels that come to rest without one call none of these.
  virtual void SetReelsStopping();
  virtual void SetReelsStopped();
  virtual void ForcedStopReels();
  virtual void CancelSpin(std::function<void()> done);  // there is no result: the reels stop where they stood before
  virtual void Anticipate(int reel);                    // it turns faster than the others
  virtual void OnReelStop(int index);  // a game may call the base later: the spin waits for each reel's report
  virtual void ReelStopping(int index) {}
  void OnAllReelsStarted();

  // ---- what was won
  virtual void SkipWinLineAnimation(bool isFast);
  WinTracker& Won() const { return *winTracker; }  // all that counts in WIN
  bool IsBigWin(Decimal win) const { return winPopup && winPopup->IsBigWin(win, PlayedBet()); }
  void PrepareBigWin(Decimal win) const;  // if it will have one; while the reels land there is time
  // Celebrates a win, of which so much has `counted`: that stands there at once, and the panel counts up with the rest.
  // It has been read as soon as the big-win popup fades.
  void ShowWinAnimation(Decimal win, Decimal counted, std::function<void()> read, std::function<void()> closed);
  IActivatable* BigWin() const;  // its popup, if there is one
  bool IsBigWinOpen() const { return BigWin() && BigWin()->IsActive(); }
  virtual void PlayBonusGame(const Param& output, std::function<void()> callback) {
    bonusGameCallback = std::move(callback);
  }
  void FinishBonusGame();
  virtual void ShowResultPopup(Decimal value) { ResultPopupValueChanged.Raise(value); }
  virtual void UpdateFsCounter(int value) {}

  // ---- between spins
  virtual void ResetGame();
  virtual void OnIdleState() {}
  virtual void UpdateDataOnRecover() {}
  virtual void HideShadowAndTwins();
  virtual void SetupReelsSequences() {}
  virtual void SetInput(int input);
  // At any time; prizes are reckoned with it. It is less than a spin costs where a bonus is bought, or a dearer spin
  // gives more.
  virtual Decimal PlayedBet() const;
  virtual void PlaySound(const std::string& name, bool isInterruptible = true, int reel = 0) const {}
  virtual void StopBackgroundMusic() {}
  virtual void PlayBackgroundMusic() {}
  virtual void ApplyRemoteConfigValues() {}
  virtual void OnRemoteValuesErrorReceived() {}

  void ShowShadow() { reelShadow->Show(); }
  void ShowShadow(float endValue, float duration) { reelShadow->Show(endValue, duration); }
  void HideShadow() { reelShadow->Hide(); }
  void HideShadow(float duration) { reelShadow->Hide(duration); }

  template <class Own> Own& As() { return dynamic_cast<Own&>(*this); }  // the view of the game that asks
  const Asset<SlotGameConfig>& Config() const { return config; }
  IReelsSpinner* ReelsSpinner() const { return reelsSpinner; }
  SlotDataStorage* DataStorage() const { return dataStorage; }
  GameName Name() const { return gameName; }
  bool IsActiveView() const { return isActive; }  // between Init and DestroyGame
  bool AreAllReelsStarted() const { return areAllReelsStarted; }
  void CountNullAnimConfig() { ++nullAnimConfigCount; }  // a cell found no animation for its symbol

  Event<> SlotViewInit;
  Event<> AllReelsAreStarted;
  Event<> AllReelsStand;
  Event<> OnSetFinalSymbols;
  Event<Decimal> ResultPopupValueChanged;
  Event<bool> Celebrates;  // something is won, or free spins run; false: it is over

 protected:
  void OnWinPopupClosed();
  void OnBigWinRead();
  virtual void OnBigWinCounts(Decimal more) {}  // than WIN says

  Asset<SlotGameConfig> config = field("config");
  Ref<IBigWinPopup> winPopup = field("winPopup");
  Ref<Component> shadow = field("shadow");
  Ref<ReelShadow> reelShadow;
  Ref<WinTracker> winTracker;
  Ref<IReelsSpinner> reelsSpinner;
  Ref<services::AudioManager> audioManager;
  SlotDataStorage* dataStorage = nullptr;
  GameName gameName = noGame;
  std::function<void(int)> reelStopCallback;
  std::function<void()> bonusGameCallback;
  std::function<void()> hideWinLinesCallback;  // for games that call back once their lines are hidden
  bool isWinAnimCancelable = false;
  bool isShowingWinLines = false;
  bool areAllReelsStarted = false;

 private:
  void TrySendNullAnimConfigLogs();
  void OnStopBegins(int index);
  void OnReelRests(int index);

  std::function<void()> bigWinRead, bigWinClosed;
  std::function<void()> atRest;  // there is no result: what follows once the reels stand
  bool restsOnceStarted = false;
  bool isActive = false;
  int nullAnimConfigCount = 0;
};

// Lets components further down find the game's view: they look for the nearest link above them.
class SlotViewLink : public Component {
 public:
  Ref<slots::SlotView> SlotView = field("slotView");
};

}  // namespace slots
