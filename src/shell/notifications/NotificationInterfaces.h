#pragma once
#include "core/prizes/PrizeNames.h"
#include "models/notifications/News.h"
#include "services/popups/IPopup.h"

// Interfaces of features that the casino's messages use. Each of them may be absent.
namespace shell {

// Opens wheels and boxes that the player has won.
class IBonusGameOpener {
 public:
  virtual ~IBonusGameOpener() = default;
  virtual void OpenBonusGame(BonusBalanceType type) = 0;
};

// The page of the quiz.
class IQuizPage {
 public:
  virtual ~IQuizPage() = default;
  virtual void InitQuiz(const Quiz& quiz) = 0;
  virtual bool HadQuiz() const = 0;  // when it was opened last
};

}  // namespace shell
