/*
 * Watches the player's sparks and, when they become fewer, asks whether a raffle took them; a win
 * that he hasn't read is shown in a popup. Its button notes the raffle as read. The day of the
 * draw in the custom prefs is the mark that IsUnread compares with and NoteRead overwrites, so
 * just one day is remembered.
 */
#include "features/sparks/RaffleNews.h"

#include "api/Asking.h"
#include "core/IPlayer.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Format.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "engine/scene/Component.h"
#include "features/sparks/SparkRequests.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/ShowPopup.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/widgets/PriceLabel.h"

namespace features::sparks {
namespace {

// LastRaffle.cpp keeps its mark under the same key and in the same form, so what is told there
// counts as read here. Change both together.
constexpr const char* lastRead = "SparksRaffleShown";

std::string DayOf(const WinPopupSparksData& raffle) { return raffle.DateDraw.Text("yyyy-MM-dd"); }

// A draw takes the player's sparks, and crystals come for them wherever he is: he reads why.
class RaffleNews : public Component {
 public:
  void OnStart() override {
    GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &RaffleNews::OnBalance);
    // The next player's balance must not be measured against this one's: from 0 it can't look like
    // a loss.
    IPlayer::Changed.Subscribe(this, [this] { had = 0, lastRaffle.LetGo(); });
  }

 private:
  void OnBalance() {
    const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
    const Decimal now = money ? money->GetAmountByType(Sparks) : Decimal();
    // The exchange comes first, so the new amount is kept even when nothing is asked. From 30 to 0
    // asks; from 0 to 30 returns.
    if (now >= std::exchange(had, now) || IsDemo()) return;
    lastRaffle.Ask(Quietly(SparkRequests::GetSparksWinPopup()), [](const ReqEvtArgs& answer) {
      // Sparks may have gone for another reason, and then the answer can hold an old raffle:
      // IsUnread sorts it out.
      if (auto raffle = ReadAnswer<WinPopupSparksData>(answer); raffle && IsUnread(*raffle)) Tell(*raffle);
    });
  }
  static void Tell(const WinPopupSparksData& raffle) {
    auto* popup = ShowPopup(PopupData::Universal, "SparksWonTitle", "Sparks_Feature_17",
                            {"SparksWonOk", [raffle] { NoteRead(raffle); }});
    if (!popup) return;
    popup->isNews = true;
    popup->IsWanted = [raffle] { return IsUnread(raffle); };  // he may have read it meanwhile
    // Reads like "5 crystals for 30 sparks.", with the day of the raffle on the next line.
    popup->UpdateMainText(NumberFormatHelper::Instance().GetCurrencyTrimFormat(raffle.Prize.Amount) + " " +
                          CollectedText(raffle) + ".\n" +
                          Format(Term("Sparks_Feature_17"), raffle.DateDraw.Text("dd.MM.yyyy")));
  }

  Decimal had;
  Question lastRaffle{this};
};
const Component::Known<RaffleNews> known;

}  // namespace

bool IsUnread(const WinPopupSparksData& raffle) {
  // A raffle without a prize never counts as unread. The days are compared for being equal, not
  // for which is later.
  return raffle.Prize.Amount > 0 &&
         CustomPrefsManager::Instance().GetPref(lastRead, "", PrefsDataType::Custom) != DayOf(raffle);
}

void NoteRead(const WinPopupSparksData& raffle) {
  CustomPrefsManager::Instance().SetPrefValue(lastRead, DayOf(raffle), PrefsDataType::Custom);
}

std::string CollectedText(const WinPopupSparksData& raffle) {
  const auto& [collected, currency] = raffle.Collected;
  // The sparks collected choose the form of the phrase. The prize's amount isn't in it, only its
  // word, so Tell puts the number in front.
  return Format(CountedWord("SparksWonCollected", CountFor(collected)),
                PriceLabel::WordOf(raffle.Prize.Currency, raffle.Prize.Amount),
                NumberFormatHelper::Instance().GetCurrencyTrimFormat(collected),
                PriceLabel::WordOf(currency, collected));
}

}  // namespace features::sparks
