#pragma once
#include <string>
#include <vector>

#include "api/ReqEvtArgs.h"

namespace shell {

// What an error word in an answer leads to.
struct ErrorReaction {
  enum Kind { Popup, Recover, TrialBetsEnd, GameLocked, NotEnoughMoney, Logout, JackpotChanged, JackpotMissing };

  std::vector<std::string_view> markers;  // any of them
  Kind kind = Popup;
  const char* text = "SomethingGoesWrong";  // a term, or a text that is the same in every language
  bool openLobby = false;                   // when the popup is closed

  std::string Sentence() const;

  // The first in their order whose word stands among the errors; nothing for most answers.
  static const ErrorReaction* Find(std::string_view errors, std::string_view* marker = nullptr);
  static const ErrorReaction* Find(const ReqEvtArgs& answer, std::string_view* marker = nullptr);
};

}  // namespace shell
