#include "features/wheels/WheelController.h"

#include "api/ReadAnswer.h"
#include "core/Analytic.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerBalanceModel.h"

namespace features::wheels {
namespace {

// The names under which the three kinds report.
struct Names {
  const char *start, *recover, *finish;
};
Names NamesFor(GameName game) {
  if (game == GameName::SuperWheel)
    return {"mq_start_common_super_wheel", "mq_recover_common_super_wheel", "mq_finish_common_super_wheel"};
  if (game == GameName::SecretWheel)
    return {"mq_start_secret_wheel", "mq_recover_secretwheel", "mq_finish_secret_wheel"};
  return {"mq_start_game_wheel_of_fortune", "mq_recover_game_wheel_of_fortune", "mq_finish_game_wheel_of_fortune"};
}

// Where the wheel stops is said by its number. What the answer leaves out stands on that sector.
WheelConfig Complete(const Json& output, const std::vector<WheelConfig>& sectors) {
  auto won = ReadRecord<WheelConfig>(output);
  auto sector = std::ranges::find(sectors, won.id, &WheelConfig::id);
  if (sector == sectors.end()) return won;
  if (output["amount"].IsNull()) won.amount = sector->amount;
  if (output["prize_type"].IsNull()) won.prizeType = sector->prizeType;
  return won;
}

// The casino holds no turn of it. Any other refusal leaves that open.
bool IsOver(const ReqEvtArgs& answer) { return answer.Says("CURRENT_PLAY_NOT_EXISTS"); }

// Whether a question about a turn was answered: where it stopped, or that there is none.
bool IsSettled(const ReqEvtArgs& answer) {
  return IsOver(answer) || (answer.IsSuccessResponse() && answer.parsedContent["output"].IsObject());
}

std::string PrizeText(const WheelConfig& won) {
  std::string amount = Json(won.amount).Text();
  if (won.prizeType == "money") return amount;
  return won.prizeType == "spins" ? amount + " " + won.prizeType : won.prizeType;
}

}  // namespace

const BonusBalanceData* WheelController::BonusBalance() const {
  return GetModel<PlayerBalanceModel>()->PlayerBalance.GetBalanceByCurrency(currency);
}

int WheelController::Balance() const { return BonusBalance() ? static_cast<int>(BonusBalance()->Balance()) : 0; }
int WheelController::UnconfirmedBalance() const {
  return BonusBalance() ? static_cast<int>(BonusBalance()->UnconfirmedBalance()) : 0;
}

WheelGameData* WheelController::Current() {
  auto started =
      std::ranges::find_if(wheels, [](const auto& wheel) { return wheel.lobby.started && !wheel.stepsBack; });
  if (started != wheels.end()) return &*started;
  if (game != GameName::SecretWheel) return wheels.empty() ? nullptr : &wheels.front();
  auto owned = std::ranges::find_if(wheels, [this](const auto& wheel) {
    auto* balance = BonusBalance() ? BonusBalance()->GetSecretWheelBalance(wheel.id) : nullptr;
    return balance && balance->Balance >= 1 && !wheel.lobby.config.empty() && !wheel.stepsBack;
  });
  return owned == wheels.end() ? nullptr : &*owned;
}

WheelGameData* WheelController::Find(int id) {
  auto found = std::ranges::find(wheels, id, &WheelGameData::id);
  return found == wheels.end() ? nullptr : &*found;
}

int WheelController::StartedWheels() const {
  return static_cast<int>(
      std::ranges::count_if(wheels, [](const auto& wheel) { return wheel.lobby.started && !wheel.stepsBack; }));
}

void WheelController::StepBack() {
  if (WheelGameData* wheel = Current()) wheel->stepsBack = true;
}
void WheelController::ComeForward() {
  for (WheelGameData& wheel : wheels) wheel.stepsBack = wheel.stepsBack && wheel.lobby.started;
}

bool WheelController::Locked() const { return !Current() || Current()->lobby.locked; }
bool WheelController::IsUntold() const { return Current() && Current()->isUntold; }

const std::vector<WheelConfig>& WheelController::Sectors() const {
  static const std::vector<WheelConfig> none;
  return Current() ? Current()->lobby.config : none;
}

std::vector<WheelConfig> WheelController::AllSectors() const {
  std::vector<WheelConfig> all;
  for (const WheelGameData& wheel : wheels) all.insert(all.end(), wheel.lobby.config.begin(), wheel.lobby.config.end());
  return all;
}

WheelProxy WheelController::Proxy() const { return {game, Current() ? Current()->id : -1}; }

void WheelController::Tell(const char* step, int id) const {
  if (game == GameName::SecretWheel) return Analytic::Send({step, {{"secretWheelId", id}}});
  if (game == GameName::SuperWheel) return Analytic::Send({step});
  if (step != std::string_view(NamesFor(game).start)) return Analytic::Send({step, {{"mq_prize", prize}}});
  Analytic::Send({step, {{"mq_bet", 0}, {"mq_demo", IsDemo()}, {"mq_prize", prize}, {"mq_fast_game", false}}});
}

// ---- the spins that were given

void WheelController::TryConfirmBalance(std::function<void()> done) {
  std::vector<int> ids;
  if (BonusBalance() && BonusBalance()->UnconfirmedBalance() > 0) {
    if (game != GameName::SecretWheel) ids = {-1};
    for (const auto& wheel : BonusBalance()->SecretWheels())
      if (wheel.UnconfirmedBalance > 0) ids.push_back(wheel.Id);
  }
  ConfirmNext(std::move(ids), std::move(done));
}

// One after the other. One that is refused keeps nobody from the rest.
void WheelController::ConfirmNext(std::vector<int> ids, std::function<void()> done) {
  if (ids.empty()) return done();
  WheelProxy proxy{game, ids.front()};
  ids.erase(ids.begin());
  auto next = [this, ids, done](const ReqEvtArgs&) { ConfirmNext(ids, done); };
  if (!confirming.Send(proxy.ConfirmBonusBalance(), next, WheelProxy::AskForBalance(), next)) done();
}

// ---- a turn

void WheelController::TryPlay(Outcome told) {
  lastAnswer = ReqEvtArgs();
  if (Sectors().empty()) {  // a wheel that nobody can show must not be used up
    MQLogger::LogError("The casino has named no sectors for the wheel " + std::to_string(Proxy().id));
    StepBack();
    return told({});
  }
  WheelProxy proxy = Proxy();
  auto found = [this, proxy, told](const ReqEvtArgs& answer) { OnPlay(answer, proxy.id, told, IsSettled(answer)); };
  auto answered = [this, proxy, told, found](const ReqEvtArgs& answer) {
    lastAnswer = answer;
    if (answer.Says("NOT_FINISHED_PLAY_EXISTS")) return recovering.Ask(proxy.RecoverGame(), found);
    bool isRefused = answer.IsDecided() && !answer.IsSuccessResponse();
    if (WheelGameData* wheel = Find(proxy.id)) wheel->stepsBack = isRefused;
    OnPlay(answer, proxy.id, told, answer.IsDecided());
  };
  if (!playing.Send(proxy.PlayGame(), answered, proxy.RecoverGame(), found)) told({});
}

void WheelController::TryRecover(Outcome told) {
  if (!Current()) return told({});
  recovering.Ask(Proxy().RecoverGame(), [this, id = Proxy().id, told](const ReqEvtArgs& answer) {
    // Nothing waits there any more: the prize was paid.
    WheelGameData* wheel = Find(id);
    if (wheel && IsOver(answer)) EndTurn(id);
    OnPlay(answer, id, told, IsSettled(answer));
  });
}

// By its number: the balance that came along may name another wheel as the next.
void WheelController::OnPlay(const ReqEvtArgs& answer, int id, const Outcome& told, bool isSettled) {
  WheelGameData* wheel = Find(id);
  if (wheel && !isSettled)  // nobody knows: it is asked about before it is turned again
    wheel->isUntold |= !std::exchange(wheel->lobby.started, true);
  if (!answer.IsSuccessResponse() || !answer.parsedContent["output"].IsObject() || !wheel) return told({});
  bool isUntold = std::exchange(wheel->isUntold, false);
  bool recovers = std::exchange(wheel->lobby.started, true) && !isUntold;
  WheelConfig won = Complete(answer.parsedContent["output"], wheel->lobby.config);
  auto sector = std::ranges::find(wheel->lobby.config, won.id, &WheelConfig::id);
  if (sector != wheel->lobby.config.end()) *sector = won;  // it may have changed since the wheel was shown
  prize = PrizeText(won);
  Tell(recovers ? NamesFor(game).recover : NamesFor(game).start, id);
  told(won);
}

void WheelController::TryFinish(std::function<void(bool)> done) {
  WheelProxy proxy = Proxy();
  auto answered = [this, id = proxy.id, done](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse() || IsOver(answer)) OnFinished(id, done);
    else done(false);
  };
  // Lost: when the casino has nothing to recover, it has paid.
  auto found = [this, id = proxy.id, done](const ReqEvtArgs& answer) {
    if (IsOver(answer)) OnFinished(id, done);
    else done(false);
  };
  if (!finishing.Send(proxy.FinishGame(), answered, proxy.RecoverGame(), found)) done(false);
}

void WheelController::OnFinished(int id, const std::function<void(bool)>& done) {
  Tell(NamesFor(game).finish, id);
  EndTurn(id);
  done(true);
}

// Also for the lobby, which isn't asked again: its mark would stay.
void WheelController::EndTurn(int id) {
  if (WheelGameData* wheel = Find(id)) wheel->lobby.started = wheel->isUntold = false;
  auto* lobby = GetModel<LobbyModel>();
  PageId page = game == GameName::SuperWheel       ? PageId::SuperWheel
                : game == GameName::WheelOfFortune ? PageId::WheelOfFortune
                                                   : PageId::None;  // the lobby has no word on the secret ones
  LobbyGameInfo* info = lobby->GetGameLobbyGameInfo(page);
  bool isAnyStarted = std::ranges::any_of(wheels, [](const auto& one) { return one.lobby.started; });
  if (!info || !info->Started || isAnyStarted) return;
  info->Change([](LobbyGameInfo& one) { one.Started = false; });
  lobby->UpdateModel();
}

}  // namespace features::wheels
