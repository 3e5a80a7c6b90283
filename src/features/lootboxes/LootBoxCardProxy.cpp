/*
 * Asks the casino for what can be done with one kind of box: takes given ones, opens one, finds
 * one left open and finishes it. Each order goes out paired with a second request and a handler
 * for its answer, which tells how things stand when the first answer doesn't. The calls share
 * standsOpen: prizes in an answer set it, while a finish, a check that finds nothing, or LetGo
 * clears it. When it isn't known how things stand, the flag keeps its value.
 */
#include "features/lootboxes/LootBoxCardProxy.h"

#include "api/ReadAnswer.h"
#include "api/requests/AccountRequests.h"
#include "api/requests/GameRequests.h"
#include "core/IPlayer.h"
#include "core/names/GameName.h"
#include "features/lootboxes/BoxRequests.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "shell/network/ErrorReaction.h"

namespace features::lootboxes {

std::string LootBoxCardProxy::Address(const std::string& step) const {
  return (game == GameName::MysteryBox ? "/api/v2/mysteryBox/" : "/api/v2/superMysteryBox/") + step;
}

const BonusBalanceData* LootBoxCardProxy::BonusBalance() const {
  return GetModel<PlayerBalanceModel>()->PlayerBalance.GetBalanceByCurrency(type);
}

void LootBoxCardProxy::ConfirmBalance(std::function<void(bool)> done) {
  waitingForBalance.push_back(std::move(done));
  auto answered = [this](const ReqEvtArgs& answer) {
    // Success alone isn't enough: the new balances must be in the answer. The order's answer and
    // the profile go through the same test.
    const bool isSaid = answer.IsSuccessResponse() && answer.parsedContent["playerBalance"].Has("bonusBalances");
    // The list is emptied before anyone is called, so a callback that asks again joins a new list
    // and not the one being walked.
    for (const auto& one : std::exchange(waitingForBalance, {})) one(isSaid);
  };
  confirming.Send(Quietly(GameRequests::ConfirmBonusBalance(Address("confirmBonusBalance"))), answered,
                  Quietly(AccountRequests::GetProfile()), answered);
}

// When the answer gets lost, or says only that it was done, the box is open: what the casino recovers tells.
void LootBoxCardProxy::Play(WhenOpen done) {
  auto found = [this, done](const ReqEvtArgs& answer) {
    const auto prizes = ReadAnswer<LootBoxAnswer>(answer);
    // Can set the flag but not clear it: an answer without prizes doesn't prove that no box is
    // open.
    standsOpen |= prizes.has_value();
    done(prizes);
  };
  auto answered = [this, found](const ReqEvtArgs& answer) {
    const auto* reaction = shell::ErrorReaction::Find(answer);
    wasExplained = reaction && reaction->kind != shell::ErrorReaction::Recover;  // which says nothing
    found(answer);
  };
  // Forgets the last attempt's explanation. The recovery goes straight to found, so it leaves this
  // flag as the order's own answer set it.
  wasExplained = false;
  auto play =
      type == BonusBalanceType::MYSTERY_BOX ? &BoxRequests::GetMysteryBoxID : &BoxRequests::GetSuperMysteryBoxID;
  playing.Send(play(1, {}), answered, Recovery(), found);
}

Request LootBoxCardProxy::Recovery() const { return Quietly(GameRequests::RecoverGame(Address("recover"))); }

Request LootBoxCardProxy::Check() const {
  return Quietly(type == BonusBalanceType::MYSTERY_BOX ? BoxRequests::CheckUnfinishedBox()
                                                       : BoxRequests::CheckUnfinishedSuperBox());
}

void LootBoxCardProxy::RecoverUnfinished(std::function<void(bool, const std::optional<LootBoxAnswer>&)> done) {
  // First asks whether a box is open, then what it holds. No usable answer gives done(false, {});
  // "unfinished": false gives done(true, {}), and no second question follows.
  unfinished.Ask(Check(), [this, done](const ReqEvtArgs& answer) {
    const Json* isOpen = answer.IsSuccessResponse() ? answer.parsedContent.Find("unfinished") : nullptr;
    isHalfOpen = isOpen && isOpen->Bool();
    if (isOpen) standsOpen = isHalfOpen;
    if (!isHalfOpen) return done(isOpen, {});
    unfinished.Ask(Recovery(), [this, done](const ReqEvtArgs& box) {
      isHalfOpen = false;
      auto prizes = ReadAnswer<LootBoxAnswer>(box);
      // That there is no such play is a clear answer too: done gets true without prizes. Another
      // failure gives false, and standsOpen stays true from the check.
      const bool isGone = box.Says("CURRENT_PLAY_NOT_EXISTS");
      standsOpen &= !isGone;
      done(prizes || isGone, prizes);
    });
  });
}

void LootBoxCardProxy::Finish(std::function<void(bool)> told) {
  auto done = [this, told = std::move(told)](bool isFinished) {
    standsOpen &= !isFinished;
    told(isFinished);
  };
  auto checked = [done](const ReqEvtArgs& answer) {
    const Json* isOpen = answer.IsSuccessResponse() ? answer.parsedContent.Find("unfinished") : nullptr;
    // Finished means that the casino says no box is open; silence counts as not finished.
    done(isOpen && !isOpen->Bool());
  };
  auto answered = [=, this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) done(true);
    else finished.Ask(Check(), checked);  // refused also when an earlier order did it
  };
  // An order that isn't sent gets no answer from its handlers, so the caller is told here.
  if (!finishing.Send(Quietly(GameRequests::FinishGame(Address("finish"))), answered, Check(), checked)) done(false);
}

void LootBoxCardProxy::LetGo() {
  unfinished.LetGo();
  finished.LetGo();
  isHalfOpen = standsOpen = false;
  // Those who wait are dropped without a call; a confirmation still under way then finds an empty
  // list.
  waitingForBalance.clear();
}

}  // namespace features::lootboxes
