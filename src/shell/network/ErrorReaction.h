#pragma once
#include <string>
#include <vector>

#include "api/ReqEvtArgs.h"

namespace shell {

// What the client does when an answer contains a certain error word.
struct ErrorReaction {
  // `NetworkErrorsManager::React` carries them out.
  enum Kind { Popup, Recover, TrialBetsEnd, GameLocked, Logout, JackpotChanged, JackpotMissing };

  std::vector<std::string_view> markers;  // the error words
  Kind kind = Popup;
  const char* text = "SomethingGoesWrong";  // a term, or a text that is the same in all languages
  bool openLobby = false;                   // whether the lobby opens when the popup is closed
  void (*ownPopup)() = nullptr;             // shows another popup than that with the text

  std::string Sentence() const;
  // Whether it shows him a popup of its own, so that nobody else tells him of the error.
  bool TellsByItself() const { return ownPopup || kind == Logout; }

  // Returns the first reaction with a word among these errors, or nullptr.
  static const ErrorReaction* Find(std::string_view errors, std::string_view* marker = nullptr);
  static const ErrorReaction* Find(const ReqEvtArgs& answer, std::string_view* marker = nullptr);
};

}  // namespace shell
