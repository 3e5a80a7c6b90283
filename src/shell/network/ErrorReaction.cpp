/*
 * Finds the reaction to an error answer in one ordered table. The search by text does the work;
 * the search by answer calls it and then corrects a single case that depends on the route. The
 * results point to static data, so callers may keep them and must not delete them. The marker is
 * likewise a view of a word in the table, not of the answer.
 */
#include "shell/network/ErrorReaction.h"

#include "engine/data/Localization.h"
#include "shell/network/TellRefusal.h"

namespace shell {
namespace {

using Reaction = ErrorReaction;

// A word is found anywhere in the casino's answer, also inside a longer word, and the first row that has it counts: so
// the longer word stands above the one that it contains.
const std::vector<Reaction>& Reactions() {
  // META_MONEY_NOT_ENOUGH must stay above MONEY_NOT_ENOUGH, or its answers would open the popup of
  // the shorter word. The first row must stay first, because Find recognises it by its position. A
  // row that gives only words keeps the defaults: a popup with "SomethingGoesWrong" that doesn't
  // open the lobby.
  static const std::vector<Reaction> reactions = {
      {{"MONEY_NOT_FOUND", "BET_NOT_NULL", "JWT_ERROR", "CONFIGURATION_ERROR", "PURCHASE_PROVIDER_ERROR",
        "PURCHASE_TRANSACTION_NOT_FOUND", "PURCHASE_ERROR", "ABSENT_ERROR", "WITHDRAW_AMOUNT_OUTSIDE_LIMITS",
        "WITHDRAW_TYPE_DISABLED", "DB_ERROR", "RENDER_TEMPLATE_ERROR", "SEND_SMS_ERROR"}},
      {{"NOT_FINISHED_PLAY_EXISTS", "SERVER_ERROR"}, Reaction::Recover, "SomethingGoesWrong", true},
      {{"NO_TRIAL_BETS"}, Reaction::TrialBetsEnd},
      {{"BidIncorrectDataException"}, Reaction::Popup, "NetworkErrorBattleOver", true},
      {{"INCORRECT_DATA"}},
      {{"BID_NOT_FOUND", "BidNotFoundException"}, Reaction::Popup, "NetworkErrorNoBid", true},
      {{"PASSWORD_CHANGED"}, Reaction::Logout, "NetworkError0", true},
      {{"BLOCKED_USER"}, Reaction::Popup, "NetworkError1"},
      {{"GAME_LOCKED_ERROR"}, Reaction::GameLocked, "NetworkError2", true},
      {{"INVALID_BET"}, Reaction::Popup, "NetworkError3", true},
      {{"INCORRECT_BET"}, Reaction::Popup, "SomethingGoesWrong", true},
      {{"META_MONEY_NOT_ENOUGH"}, Reaction::Popup, "Battles_Feature_26"},
      {.markers = {"MONEY_NOT_ENOUGH"}, .ownPopup = TellNotEnoughMoney},
      {{"WRONG_PASSWORD"}, Reaction::Popup, "NetworkError4"},
      {{"CREDIT_CARD_NOT_FOUND"}, Reaction::Popup, "NetworkError6"},
      {{"PHONE_USED_ERROR"}, Reaction::Popup, "NetworkError7"},
      {{"CODE_NOT_NULL"}, Reaction::Popup, "NetworkError9"},
      {{"REGISTRATION_NOT_FOUND"}, Reaction::Popup, "NetworkError10"},
      {{"INVALID_PASSWORD"}, Reaction::Popup, "NetworkError11"},
      {{"EMAIL_NOT_EXISTS"}, Reaction::Popup, "NetworkError12"},
      {{"PASSWORD_MISMATCH"}, Reaction::Popup, "NetworkError13"},
      {{"WITHDRAW_TRANSACTION_NOT_FOUND"}, Reaction::Popup, "NetworkError14"},
      {{"ONGOING_WITHDRAW_EXISTS"}, Reaction::Popup, "NetworkError15"},
      {{"BANK_TRANSFER_RECIPIENT_LIMIT_ACCOUNT"}, Reaction::Popup, "WithdrawError1"},
      {{"BANK_TRANSFER_RECIPIENT_INVALID_REQUEST"}, Reaction::Popup, "WithdrawError2"},
      {{"BANK_TRANSFER_RECIPIENT_ACCOUNT_VERIFY_ERROR", "BANK_TRANSFER_RECIPIENT_CREATE_ERROR", "BANK_LIST_LOAD_ERROR"},
       Reaction::Popup,
       "WithdrawError1"},
      {{"INCONSISTENT_TOKENS"}, Reaction::Logout, "SomethingGoesWrong", true},
      {{"ACHIEVEMENT_BONUS_ERROR"}, Reaction::Popup, "SomethingGoesWrong", true},
      {{"SELF_JACKPOT_CHANGED"}, Reaction::JackpotChanged},
      {{"SELF_JACKPOT_NOT_CONFIGURED"}, Reaction::JackpotMissing},
  };
  return reactions;
}

// Where a battle was asked for, data that are not right mean that it is over.
bool IsAboutBattle(std::string_view route) {
  // The comparison minds capitals: "Bid/Place" counts as a battle, "bid/place" doesn't.
  return std::ranges::any_of(std::array{"Battle", "Bid", "Search"},
                             [&](std::string_view word) { return route.find(word) != route.npos; });
}

}  // namespace

const ErrorReaction* ErrorReaction::Find(const ReqEvtArgs& answer, std::string_view* marker) {
  // Static, because its address is returned. It has no markers, since it is chosen by the route
  // and not by a word of its own.
  static const Reaction battleOver{{}, Popup, "NetworkErrorBattleOver", true};
  std::string_view found;
  // A local view is filled because the caller may pass no marker, while the word is needed below
  // in any case.
  const Reaction* reaction = Find(answer.Errors(), &found);
  if (marker) *marker = found;
  // INCORRECT_DATA for the route "Search" gives the sentence about the finished battle and then
  // the lobby; for "Profile" it gives the common sentence. If a word from a higher row is also
  // there, that row stays.
  return reaction && found == "INCORRECT_DATA" && IsAboutBattle(answer.route) ? &battleOver : reaction;
}

// Without a translation the text itself is shown, which is how a row can hold a fixed text instead
// of a term.
std::string ErrorReaction::Sentence() const { return Localization::Instance().FindTranslation(text).value_or(text); }

const ErrorReaction* ErrorReaction::Find(std::string_view errors, std::string_view* marker) {
  auto stands = [&](std::string_view word) { return errors.find(word) != errors.npos; };
  for (const Reaction& reaction : Reactions()) {
    // Within a row the order of the table decides as well, not the order of the words in the
    // answer.
    auto found = std::ranges::find_if(reaction.markers, stands);
    if (found == reaction.markers.end()) continue;
    if (marker) *marker = *found;
    // JWT_ERROR together with "passwordChanged" ends the search with nullptr, and lower rows
    // aren't tried. The marker has been set by then, so callers must go by the pointer.
    bool known = &reaction == &Reactions().front() && stands("passwordChanged");  // somebody else tells the player
    return known ? nullptr : &reaction;
  }
  return nullptr;
}

}  // namespace shell
