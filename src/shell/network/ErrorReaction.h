#pragma once
#include "api/ReqEvtArgs.h"

namespace shell {

// What an error word in an answer leads to.
struct ErrorReaction {
  enum Kind { Popup, Recover, TrialBetsEnd, GameLocked, NotEnoughMoney, Logout, JackpotChanged, JackpotMissing };

  std::vector<std::string_view> markers;  // any of them
  Kind kind = Popup;
  const char* text = "SomethingGoesWrong";  // a term, or a text that is the same in every language
  bool openLobby = false;                   // when the popup is closed

  // The first in their order whose word stands in the text; nothing for most answers.
  static const ErrorReaction* Find(std::string_view body, std::string_view* marker = nullptr);
  // The same for an answer that may have brought what was asked for: there a word counts where errors stand, since
  // messages to the player may hold any.
  static const ErrorReaction* FindIn(const ReqEvtArgs& answer, std::string_view* marker = nullptr);
};

}  // namespace shell
