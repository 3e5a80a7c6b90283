/*
 * Asks the casino for the last raffle and passes it on only if it brought a prize, isn't too old
 * and hasn't been told yet. The day of the draw, kept in the custom prefs, is the mark of what was
 * told: Ask compares with it, SetTold overwrites it. Whoever tells a raffle must call SetTold, or
 * the next Ask brings it again. The texts are built from the same answer.
 */
#include "features/sparks/LastRaffle.h"

#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Format.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "features/sparks/SparkRequests.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/widgets/PriceLabel.h"

namespace features::sparks {

namespace {
constexpr const char* lastTold = "SparksRaffleShown";
// Year first, so that comparing two days as text compares them as dates: "2026-12-29" comes before
// "2027-01-05".
std::string DayOf(const WinPopupSparksData& data) { return data.DateDraw.Text("yyyy-MM-dd"); }
}  // namespace

void LastRaffle::Ask(std::function<void(const WinPopupSparksData&)> tell, const std::string& since,
                     std::function<void(bool)> nothingToTell) {
  Request request = Quietly(SparkRequests::GetSparksWinPopup());
  question.Ask(request, [tell = std::move(tell), since, none = std::move(nothingToTell)](const ReqEvtArgs& answer) {
    auto data = ReadAnswer<WinPopupSparksData>(answer);
    // Read when the answer comes, not when the question is asked: a raffle told in the meantime is
    // dropped.
    const std::string told = CustomPrefsManager::Instance().GetPref(lastTold, "", PrefsDataType::Custom);
    if (data && data->Prize.Amount > 0 && DayOf(*data) >= since && DayOf(*data) != told) return tell(*data);
    // Reached without an answer too, and by a raffle that fails one of the checks; the flag tells
    // these apart.
    if (none) none(answer.IsDecided());
  });
}

void LastRaffle::SetTold(const WinPopupSparksData& data) {
  CustomPrefsManager::Instance().SetPrefValue(lastTold, DayOf(data), PrefsDataType::Custom);
}

std::string LastRaffle::WhichOne(const WinPopupSparksData& data) {
  return Format(Term("Sparks_Feature_17"), data.DateDraw.Text("dd.MM.yyyy"));
}

std::string LastRaffle::ForWhat(const WinPopupSparksData& data) {
  return Format(CountedWord("SparksWonCollected", CountFor(data.Collected.Amount)),
                PriceLabel::WordOf(data.Prize.Currency, data.Prize.Amount),
                NumberFormatHelper::Instance().GetCurrencyTrimFormat(data.Collected.Amount),
                PriceLabel::WordOf(data.Collected.Currency, data.Collected.Amount));
}

}  // namespace features::sparks
