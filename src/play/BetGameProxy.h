#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "api/Asking.h"
#include "core/games/Game.h"
#include "play/IBetProxy.h"

namespace play {

// Plays, recovers and finishes one game at its own addresses. It also remembers the player's money, to notice the game
// in which the last of it was lost. It lives until its answers have come, even if the game is closed before: they may
// tell of bonus money.
class BetGameProxy : public Owner, public IBetProxy, public std::enable_shared_from_this<BetGameProxy> {
 public:
  explicit BetGameProxy(GameName name, bool asText = false);  // in the quick text form

  void PlayGame(Decimal bet, const Json& input, bool isFastGame, int jackpotId) override;
  void RecoverGame() override;
  void FinishGame(bool forceSendRequest, std::function<void(bool)> callback) override;

  GameName Name() const { return name; }
  long long Player() const { return player; }                 // whose round it is
  static int FreeSpinsWaiting(GameName game);                 // how many free spins the player's last result has left
  static void GoOnFrom(GameName game, const Json& response);  // the game opens with this unfinished play, or null

  static inline Event<> BalanceCame;  // raised when the end of a game has brought a new balance

 protected:
  // The request for a play. That of a battle also has the battle's number.
  virtual Request MakePlay(Decimal bet, const Json& input, int jackpotId) const;
  GameUrl urls;

 private:
  template <class F> api::AnswerHandler Later(F handle) {  // a request has one answer
    return WhileAlive(this,
                      [handle, self = weak_from_this().lock(), isAnswered = false](const ReqEvtArgs& answer) mutable {
                        if (!std::exchange(isAnswered, true)) handle(answer);
                      });
  }
  void SendPlay(Decimal bet, const Json& input, int jackpotId);
  void AskForFreeSpins(std::function<void()> play);
  void AskIfTheyGoOn(std::function<void()> play);
  void EndFreeSpins();  // he has played them elsewhere
  void OnPlayAnswer(const ReqEvtArgs& answer);
  void LookUpPlay(bool isRefused);
  void LookAgain();
  void TellBet(const ReqEvtArgs& held) const;
  void OnRecoverAnswer(const ReqEvtArgs& answer);
  void SendFinish(std::function<void(bool)> callback, double silence);  // seconds until he hears that it got lost
  bool TakesOver();
  bool AsksAgainToFinish(const std::function<void(bool)>& callback);
  void OnFinishAnswer(const ReqEvtArgs& answer, bool wasLost, const std::function<void(bool)>& callback);
  void LookUpFinish(bool endedElsewhere, const std::function<void(bool)>& callback);
  void LookUpGame(bool endedElsewhere, const std::function<void(bool)>& callback);
  void OnMoney(const Json& playerBalance);
  void ReportFail(const ReqEvtArgs& answer, const std::string& url) const;

  // The last result that was shown while free spins are left, by player and game. If the casino answers with the same
  // result again, the play after it hasn't reached the casino.
  struct Shown {
    std::string output;
    int left = 0;
    bool isOld = false;  // the player may have played on elsewhere since
    double heard = 0;    // when the casino told it, by FocusManager::Clock
  };
  static inline std::map<std::pair<long long, GameName>, Shown> shownFreeSpins;
  // Whether this is a round of the player's that the game hasn't shown.
  static bool IsNewRound(const ReqEvtArgs& held, long long player, GameName game);
  static void Remember(GameName game, const Json& play, int before);  // `before`: free spins left without this one

  // The end of his last round, by player and game, while the casino hasn't answered it.
  static inline std::map<std::pair<long long, GameName>, std::weak_ptr<api::RequestInfo>> ending;

  GameName name;
  std::string serverId;
  Decimal balance = 0;
  long long player = -1;
  float finishPause = 0;  // seconds before the casino is asked again to end a round, if it refuses once more
};

}  // namespace play
