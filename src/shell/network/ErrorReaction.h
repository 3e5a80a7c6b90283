#pragma once
#include <string>
#include <vector>

#include "api/ReqEvtArgs.h"

namespace shell {

// What the client does when an answer contains a certain error word.
struct ErrorReaction {
  // `NetworkErrorsManager::React` carries them out. One with a popup of its own is also named in `TellQuietRefusal` and
  // `BetGame::TellUnfinished`, which else say the common sentence, too.
  enum Kind { Popup, Recover, TrialBetsEnd, GameLocked, NotEnoughMoney, Logout, JackpotChanged, JackpotMissing };

  std::vector<std::string_view> markers;  // the error words
  Kind kind = Popup;
  const char* text = "SomethingGoesWrong";  // a term, or a text that is the same in all languages
  bool openLobby = false;                   // whether the lobby opens when the popup is closed

  std::string Sentence() const;

  // Returns the first reaction with a word among these errors, or nullptr.
  static const ErrorReaction* Find(std::string_view errors, std::string_view* marker = nullptr);
  static const ErrorReaction* Find(const ReqEvtArgs& answer, std::string_view* marker = nullptr);
};

}  // namespace shell
