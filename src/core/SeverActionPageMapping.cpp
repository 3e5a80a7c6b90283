/*
 * Turns an action word into the page to open. Find looks in a fixed table first and then among the
 * games by their server id; GetPageData adds the login rule and falls back to the lobby, while
 * HasItem tells beforehand whether Find has an answer. The case of letters doesn't matter: the
 * table is searched in upper case, and GameOf lowers the word itself.
 */
#include "core/SeverActionPageMapping.h"

#include "core/CountryContainer.h"
#include "core/Game.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace core {
namespace {

// Keys must be in upper case, since Find raises the word before it looks. "LOBBY" has to stay:
// GetPageData fetches it with at(), which throws when the key is absent.
const std::unordered_map<std::string, PageData>& Actions() {
  static const std::unordered_map<std::string, PageData> actions = {
      {"ABOUT", {PageId::MarquellRules}},
      {"ACCOUNT_INFO", {PageId::Profile}},
      {"DEPOSIT", {PageId::Purchase}},
      {"LOBBY", {PageId::GameSelector}},
      {"WITHDRAWAL", {PageId::Withdraw}},
      {"TULMAC", {PageId::None}},
      {"LOTTO", {PageId::None}},
      {"WHEEL_OF_FORTUNE", {PageId::SuperWheel}},  // the small wheel is opened by the lobby alone
      {"JACKPOT_CODES", {PageId::JackPot}},
      {"JACKPOT_DIGITS", {PageId::JackPot}},
      {"JACKPOT_PRIZES", {PageId::JackPot}},
      {"BONUS", {PageId::BonusPage}},
      {"SUPPORT", {PageId::Support}},
      {"PIGGY_BONUS", {PageId::PiggyBank}},
      {"DED_MOROZ", {PageId::HolidayEvent}},
      {"VIP_BENEFITS", {PageId::VipPrivilege, SubPageId::VipBenefits}},
      {"QUIZ", {PageId::Quiz}},
      {"PROMO_BANNER", {PageId::Promo}},
      {"MARKETPLACE", {PageId::Marketplace}},
      {"SURPRISE_NOTIFY", {PageId::SurpriseNotify}},
      {"LOGIN", {PageId::Login}},
      {"ACHIEVEMENTS", {PageId::Achievements}},
      {"CONTEST", {PageId::ContestsRoot}},
      {"SETTING", {PageId::Setting}},
      {"BATTLE", {PageId::BattleRoot}},
      {"INBOX", {PageId::Inbox}},
      {"VIP_CLUB", {PageId::VipPrivilege}},
      {"SPARKS", {PageId::Sparks}},
  };
  return actions;
}

// A table word wins over a game with the same server id. So "lotto" is found, with PageId::None as
// its page, and HasItem says true for it.
std::optional<PageData> Find(std::string_view action) {
  if (auto found = Actions().find(Upper(action)); found != Actions().end()) {
    // Where the market has no piggy bank the word counts as unknown, and GetPageData leads to the
    // lobby.
    bool isHere = found->second.pageId != PageId::PiggyBank || CountryContainer::Current().isPiggyBankAvailable;
    return isHere ? std::optional(found->second) : std::nullopt;
  }
  // An unknown word brings a record that converts to false. A game that is merely announced is
  // refused too, as there is nothing to open yet.
  const Game& game = GameOf(action);
  return game && !game.isAnnounced ? std::optional(PageData{game.page}) : std::nullopt;
}

}  // namespace

PageData SeverActionPageMapping::GetPageData(std::string_view action) {
  const auto found = Find(action);
  if (found && found->pageId == PageId::Login && !IsDemo()) return Actions().at("LOBBY");  // he is signed in
  if (found) return *found;
  MQLogger::Log("SeverActionPageMapping: No key found for page " + std::string(action) +
                ". Returned PageData for LOBBY");
  return Actions().at("LOBBY");
}

bool SeverActionPageMapping::HasItem(std::string_view action) { return Find(action).has_value(); }

// Compares the words themselves and not their pages, so a new word for the same page has to be
// added here as well.
bool SeverActionPageMapping::CanShowPageWithoutAuthorization(std::string_view action) {
  std::string word = Upper(action);
  return word == "ABOUT" || word == "SUPPORT";
}

// The two overloads must agree: "LOGIN" is the one word in the table that leads to PageId::Login.
bool SeverActionPageMapping::IsOverlappedPage(std::string_view action) { return Upper(action) == "LOGIN"; }
bool SeverActionPageMapping::IsOverlappedPage(PageId page) { return page == PageId::Login; }

}  // namespace core
