/*
 * Keeps the balance right although answers may arrive out of order. Parse has StillNew strip the
 * parts that are out of date, lays the rest over the held balance and gives the result to
 * TryUpdateData, which compares, stores and then raises the events. StillNew also advances the
 * moments in `updates`, which Parse reads right after it, so that order matters. Filters can
 * change the meta money before it is stored.
 */
#include "models/PlayerBalanceModel.h"

#include "api/BalanceSync.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/games/IGamesManager.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"

namespace models {
namespace {

bool SameBonuses(const PlayerBalanceData& held, const PlayerBalanceData& fresh) {
  // A list that is missing on either side counts as different, even if both are missing.
  if (!held.BonusBalances || !fresh.BonusBalances) return false;
  return std::ranges::equal(*held.BonusBalances, *fresh.BonusBalances,
                            [](const auto& a, const auto& b) { return a.Equals(b); });
}

}  // namespace

void PlayerBalanceModel::Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) {
  const Json& change = args.parsedContent["playerBalance"];
  if (!change.IsObject()) return;
  // A GET only asks for the balance; any other type is treated as an order that may have moved it.
  bool isQuestion = requestInfo.type == TypeRequest::GET, isDated = false;
  Json fresh = StillNew(change, requestInfo.sent, isQuestion, isDated);
  auto isIncluded = [&](const auto& part) { return part.second.ordered == requestInfo.sent; };
  // An order's answer is whole only if each part known so far was last ordered by this very
  // request. Once two parts are known, an answer that brings just one of them is a Part.
  bool isWhole = !isDated && (isQuestion || std::ranges::all_of(updates, isIncluded));
  requestInfo.balanceUpdate = isWhole ? RequestInfo::BalanceUpdate::Whole : RequestInfo::BalanceUpdate::Part;
  TryUpdateData(PlayerBalance.With(fresh));
  // Of two orders that overtook one another nobody knows which the casino carried out last.
  if (isDated && !isQuestion) api::SyncBalance();
}

// Keeps of an answer only the parts that no later one has held, as answers overtake one another. The answer to a
// question also counts as old when an order was answered after it was asked: it may tell the balance before that order.
Json PlayerBalanceModel::StillNew(const Json& change, Moment sent, bool isQuestion, bool& isDated) {
  // One moment serves all parts of the answer. It is taken before Parse can ask for a sync, so the
  // reply to that later question doesn't count as older than this order.
  auto isOld = [&, now = std::chrono::steady_clock::now()](const std::string& part) {
    Updates& known = updates[part];
    Moment& last = isQuestion ? known.asked : known.ordered;
    // Say a question is sent at 1, an order at 2, and the order is answered at 3. The question's
    // answer, arriving at 4, is old because 1 < 3. Between two orders only the times of sending
    // count.
    bool overtaken = sent < last || (isQuestion && sent < known.moved);
    if (!overtaken) last = sent;
    // Set for an order that was overtaken as well, since it too may have changed the balance.
    if (!isQuestion) known.moved = now;
    // One part that is out of date marks the whole answer, though its other parts are still used.
    isDated |= overtaken;
    return overtaken;
  };
  Json fresh = change;
  std::erase_if(fresh.Entries(), [&](auto& entry) {
    auto& [key, value] = entry;
    // Other parts are judged as a whole by their key. These two hold several balances, each with a
    // history of its own under its type and currency.
    if (key != "metaMoney" && key != "bonusBalances") return isOld(key);
    if (key == "metaMoney" && !value.Has("balances")) return false;
    Json& balances = key == "metaMoney" ? value.At("balances") : value;
    std::erase_if(balances.Items(),
                  [&](const Json& one) { return isOld(one["type"].Text() + one["currency"].Text()); });
    // The entry itself stays, holding the balances that were still new.
    return false;
  });
  return fresh;
}

void PlayerBalanceModel::TryUpdateData(PlayerBalanceData data) {
  // A reference to the live balance, not a copy: every comparison has to be done before the new
  // data is moved in.
  const PlayerBalanceData& held = PlayerBalance;
  bool bonuses = !SameBonuses(held, data);
  // Must run before the data is stored, because a filter may still adjust it.
  bool metaMoney = TakeMetaMoney(data);
  // Also counts as changed when the held balance differs from ClientBalance, even if the answer
  // brings nothing new.
  bool changed = bonuses || metaMoney || held.Balance != data.Balance || held.Prize != data.Prize ||
                 held.BonusMoneyTotalBalance != data.BonusMoneyTotalBalance || held.DailyBetsSum != data.DailyBetsSum ||
                 held.ContestBalance != data.ContestBalance || held.Balance != ClientBalance;
  bool piggy = data.PiggyBank && held.PiggyBank != data.PiggyBank;
  // Stored before the events, so that listeners already read the new balance.
  if (changed || piggy) PlayerBalance = std::move(data);
  if (piggy) PiggyModelUpdated.Raise();
  if (changed) ModelUpdated.Raise();
  if (bonuses) BonusBalanceUpdated.Raise();
}

// Whether anything about it is new. What he sees changes later, such as sparks on their way,
// stays as it is in `dataNew`, too.
bool PlayerBalanceModel::TakeMetaMoney(PlayerBalanceData& dataNew) const {
  const auto& fresh = dataNew.MetaMoneyBalanceData;
  const auto& held = PlayerBalance.MetaMoneyBalanceData;
  if (!fresh) return false;
  // The first meta money is news in itself and passes without asking the filters.
  if (!held) return true;
  if (FindByType(fresh->metaMoneyBalance, Sparks))
    for (const auto& filter : metaMoneyUpdateFilters)
      if (filter && filter->ShouldPreventUpdate()) {
        // The first filter that objects settles it: later ones aren't asked, and the result counts
        // as new without a comparison.
        filter->AdjustBalanceData(PlayerBalance, dataNew);
        return true;
      }
  // The order of the balances doesn't matter, only what they hold.
  return !std::ranges::is_permutation(fresh->metaMoneyBalance, held->metaMoneyBalance);
}

void PlayerBalanceModel::ResetModel() {
  PlayerBalance = {};
  // With the moments gone, the next answer isn't measured against requests made before the reset.
  updates.clear();
  ModelUpdated.Raise();
}

void PlayerBalanceModel::NoMoneyBonusCheck() {
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig ||
      PlayerBalance.Balance >= Decimal(remoteConfig->GetDoubleValue(RemoteConfigParam::ZeroBalanceMinimum)))
    return;
  // No event while a game is busy; nothing here tries again, so the check has to be called anew.
  if (auto* games = GetController<IGamesManager>(); games && games->IsGameBusy())
    return MQLogger::Log("NoMoneyBonusCheck: skip due curGame.IsBusy");
  NoMoneyBalance.Raise();
}

void PlayerBalanceModel::RegisterMetaMoneyUpdateFilter(IMetaMoneyUpdateFilter* filter) {
  // Registering the same filter twice keeps a single entry, so one call to unregister is enough.
  if (std::ranges::none_of(metaMoneyUpdateFilters, [&](const auto& one) { return one.Get() == filter; }))
    metaMoneyUpdateFilters.push_back(filter);
}

void PlayerBalanceModel::UnregisterMetaMoneyUpdateFilter(IMetaMoneyUpdateFilter* filter) {
  // Clears out entries whose filter is gone as well.
  std::erase_if(metaMoneyUpdateFilters, [&](const auto& one) { return !one || one.Get() == filter; });
}

}  // namespace models
