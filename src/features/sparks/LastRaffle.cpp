#include "features/sparks/LastRaffle.h"

#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/sparks/SparkRequests.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/widgets/PriceLabel.h"

namespace features::sparks {

void LastRaffle::Ask(std::function<void(const WinPopupSparksData&)> tell, const std::string& since) {
  Request request = Quietly(SparkRequests::GetSparksWinPopup());
  question.Ask(request, [tell = std::move(tell), since](const ReqEvtArgs& answer) {
    auto data = ReadAnswer<WinPopupSparksData>(answer);
    if (!data || data->Prize.Amount <= 0) return;
    std::string date = data->DateDraw.Text("yyyy-MM-dd");
    if (date < since) return;
    auto& prefs = CustomPrefsManager::Instance();
    if (prefs.GetPref("SparksRaffleShown", "", PrefsDataType::Custom) == date) return;
    prefs.SetPrefValue("SparksRaffleShown", date, PrefsDataType::Custom);
    tell(*data);
  });
}

std::string LastRaffle::WhichOne(const WinPopupSparksData& data) {
  return Format(Term("Sparks_Feature_17"), data.DateDraw.Text("dd.MM.yyyy"));
}

std::string LastRaffle::ForWhat(const WinPopupSparksData& data) {
  return Format(Term("SparksWonCollected"), PriceLabel::WordOf(data.Prize.Currency, data.Prize.Amount),
                NumberFormatHelper::Instance().GetCurrencyTrimFormat(data.Collected.Amount),
                PriceLabel::WordOf(data.Collected.Currency, data.Collected.Amount));
}

}  // namespace features::sparks
