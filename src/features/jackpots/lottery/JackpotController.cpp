#include "features/jackpots/lottery/JackpotController.h"

#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/market/CountryContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "features/jackpots/JackpotRequests.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "models/ProfileModel.h"
#include "services/text/MoneyText.h"

namespace features::jackpots {
namespace {

const Component::Known<JackpotController> known;

// What the screens of the lottery wait for ("statusesToShow" and the like below assets/features/jackpots).
const std::vector<std::string> knownStates = {
    "HIDDEN", "NOT_STARTED", "ACTIVE", "GIVE_AWAY_NOT_STARTED", "GIVE_AWAY_STARTED", "FINISHED", "NOT_ACTIVE"};

}  // namespace

std::string JackpotPrize::FullName() const {
  auto sum = sums.find(CountryContainer::Current().country);
  return sum == sums.end() ? Term(shortName) : Format(Term(fullName), MoneyText(sum->second));
}

const JackpotPrize* JackpotPrizesContainer::Find(const std::string& type) {
  static const auto all = LoadAsset<JackpotPrizesContainer>("features/jackpots/Prizes");
  auto found = std::ranges::find(all->prizes, type, &JackpotPrize::type);
  return found == all->prizes.end() ? nullptr : &*found;
}

bool JackpotController::IsOn() { return Remote<bool>(RemoteConfigParam::Jackpot); }

void JackpotController::OnStart() {
  Shown.ContainerChanged.Subscribe(this, &JackpotController::Store);
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &JackpotController::OnProfile);
  GetModel<PlayerModel>()->ModelUpdated.Subscribe(this, &JackpotController::OnPlayer);
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, [this] { RequestData(); });
  OnProfile();
  GetModel<JackpotModel>()->UpdateModel();  // it may know more than it could count before there was a scene
  RequestData();
}

void JackpotController::OnProfile() {
  Shown.Update(GetModel<ProfileModel>()->GetCustomClientConfiguration(shownDigitsKey).value_or(""));
}

void JackpotController::OnPlayer() {
  if (!IsDemo()) RequestData();
}

void JackpotController::Store(const std::string& registers) {
  if (IsDemo()) return;
  GetModel<ProfileModel>()->PutCustomClientConfiguration(shownDigitsKey, registers);
  Ask(Quietly(ServiceRequests::PutClientCustomData(shownDigitsKey, registers)));
}

bool JackpotController::IsDrawing() const {
  return Contains(statusesToGetRuffle, GetModel<JackpotModel>()->JackpotStatus);
}

void JackpotController::RequestData(std::function<void(bool)> done) {
  if (!IsOn()) return done ? done(false) : void();
  if (done) waiting.push_back(std::move(done));
  if (GetModel<JackpotModel>()->JackpotStatus == "HIDDEN") {
    CallLater(this, 0, [this] { End(true); });
    return;
  }
  asking.Ask(Quietly(JackpotRequests::GetJackpotStatus()), [this](const ReqEvtArgs& status) {
    const std::string& state = GetModel<JackpotModel>()->JackpotStatus;
    if (!state.empty() && !Contains(knownStates, state))
      MQLogger::LogWarning("Nobody knows the lottery's state " + state + ": its page says that there is none");
    bool isOver = IsDemo() || state == "HIDDEN";
    if (!status.IsSuccessResponse() || isOver) return End(status.IsSuccessResponse());
    asking.Ask(Quietly(JackpotRequests::GetJackpotProgress()), [this](const ReqEvtArgs& progress) {
      if (!progress.IsSuccessResponse() || !IsDrawing()) return End(progress.IsSuccessResponse());
      asking.Ask(Quietly(JackpotRequests::GetTourRuffle()),
                 [this](const ReqEvtArgs& raffle) { End(raffle.IsSuccessResponse()); });
    });
  });
}

void JackpotController::End(bool came) {
  for (const auto& done : std::exchange(waiting, {})) Guarded("news of the jackpot", [&] { done(came); });
}

void JackpotController::RequestMarkPrizeViewed(int tourId, std::function<void()> done) {
  viewing.Ask(Quietly(JackpotRequests::MarkJackpotPrizeViewed(tourId)), [done](const ReqEvtArgs&) { done(); });
}

}  // namespace features::jackpots
