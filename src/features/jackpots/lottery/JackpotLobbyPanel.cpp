#include "core/IPlayer.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "features/jackpots/lottery/JackpotController.h"
#include "lobby/tiles/LinkPanel.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/TimeLib.h"
#include "shell/widgets/Shiny.h"

namespace features::jackpots {
namespace {

// The lottery in the lobby: the player's codes while they are earned, else when something begins. Without a lottery the
// tile is gone. Data: "codesPart" with "userCodes" and "totalCodes", "datePart" with "mainText" and "dateText",
// "demoPart", "shine" (glides over it with every news), "lights" (while codes are earned or drawn).
class JackpotLobbyPanel : public LinkPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LinkPanel::Initialize(data, index);
    GetModel<JackpotModel>()->ModelUpdated.Subscribe(this, &JackpotLobbyPanel::UpdateStatus);
    GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, [this](bool) { UpdateStatus(); });
    Localization::Instance().Changed.Subscribe(this, &JackpotLobbyPanel::UpdateStatus);
    UpdateStatus();
  }

  void UpdateStatus() override {
    const JackpotModel& model = *GetModel<JackpotModel>();
    bool isThere = !model.JackpotStatus.empty() && model.JackpotStatus != "HIDDEN";
    Host()->SetActive(isThere && JackpotController::IsOn());
    bool isEarning = isThere && model.JackpotStatus == "ACTIVE" && model.ProgressData;
    codesPart->SetActive(!IsDemo() && isEarning);
    datePart->SetActive(!IsDemo() && !isEarning);
    demoPart->SetActive(IsDemo());
    if (shine) shine->Play();
    lights->SetActive(isEarning || model.JackpotStatus == "GIVE_AWAY_STARTED");
    if (isEarning) {
      userCodes->SetText(AmountText(model.ProgressData->codeCount));
      totalCodes->SetText(AmountText(model.StatusData->tourCodesLeft));
      return;
    }
    bool isStarted = model.JackpotStatus != "NOT_STARTED";
    auto date = isStarted ? FindTimeSince1970(model.TourRaffleData ? model.TourRaffleData->startSecondPhase : "")
                          : FindTimeSince1970(model.StatusData ? model.StatusData->jackpotStartDate : "");
    mainText->SetText(Upper(Term(model.JackpotStatus == "FINISHED" ? "JackpotTileOver"
                                 : isStarted                       ? "JackpotTileDraw"
                                                                   : "JackpotTileStart")));
    dateText->SetText(Upper(date ? DayAndMonth(*date) : model.JackpotStatus == "FINISHED" ? "" : Term("Soon")));
  }

 private:
  Ref<Object> codesPart = field("codesPart"), datePart = field("datePart"), demoPart = field("demoPart");
  Ref<shell::Shiny> shine = field("shine");
  Ref<Object> lights = field("lights");
  Ref<Text> userCodes = field("userCodes"), totalCodes = field("totalCodes"), mainText = field("mainText"),
            dateText = field("dateText");
};
const Component::Known<JackpotLobbyPanel> known;

}  // namespace
}  // namespace features::jackpots
