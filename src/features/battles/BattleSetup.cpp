/*
 * Lets the player put a battle together and places the bid for it. Once the casino has named the
 * games, the carousel centres one and raises GameChosen; the page then asks two questions about
 * that game and fills the choosers when both are answered. OnBetUpdated derives prices and buttons
 * from offer, game, isMoving, isChecking and lastBlocker, so a change to these shows only after it
 * has run. While Bet() gives nothing, there are no prices and no start. A tap has the costs
 * checked before CreateBid hands the bid to the lobby.
 */
#include "features/battles/BattleSetup.h"

#include "api/requests/GameRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BattleRequests.h"
#include "features/wallet/PriceImage.h"
#include "models/AllMoney.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/MoneyText.h"
#include "services/theme/ColorThemeManager.h"
#include "services/theme/Themed.h"
#include "shell/avatar/ProfileAvatarManager.h"
#include "shell/pages/IPageNavigator.h"

namespace features::battles {
namespace {

const Component::Known<ChooserValueByIndex> valueKnown;
const Component::Known<ChooserGameBattle> gameKnown;
const Component::Known<BattleMainSubPage> pageKnown;

constexpr float blockerTime = 1;  // seconds for each of coming, staying and going
constexpr float flashTime = 1;    // and for each half of the price's flash

// A card of the carousel.
class BattleCarouselItem : public DefaultCarouselPage {
 public:
  void SetItem(PageId page) {
    const Game& game = GameOf(page);
    std::string title = core::TitleOf(game);
    titleText->SetText(title.empty() ? NameOf(page) : title);
    image->SetPictureName(core::PictureOf(game, "tile_single"));
  }

 private:
  Ref<Image> image = field("image");
  Ref<Text> titleText = field("titleText");
};
const Component::Known<BattleCarouselItem> itemKnown;

}  // namespace

// ---- one of several values

void ChooserValueByIndex::OnCreate() {
  minusButton->Clicked.Subscribe(this, &ChooserValueByIndex::OnMinusClicked);
  plusButton->Clicked.Subscribe(this, &ChooserValueByIndex::OnPlusClicked);
  Show();
}

// Doesn't raise Updated, unlike a step: whoever fills the list has to refresh what depends on it,
// as OnAnswers does.
void ChooserValueByIndex::SetData(std::vector<std::string> list) {
  values = std::move(list);
  if (isOneValue && !values.empty()) values.resize(1);
  index = 0;
  Show();
}

void ChooserValueByIndex::Step(int by) {
  // With three values the index stays within 0 and 2. For an empty list the last index would be
  // -1, which max lifts to 0, because clamp needs an upper bound that isn't below the lower one.
  index = std::clamp(index + by, 0, std::max(0, static_cast<int>(values.size()) - 1));
  Show();
  Updated.Raise();
}

void ChooserValueByIndex::Pause(bool on) {
  isPaused = on;
  Show();
}

void ChooserValueByIndex::Show() {
  minusButton->SetInteractable(!isPaused && index > 0);
  plusButton->SetInteractable(!isPaused && index + 1 < static_cast<int>(values.size()));
  valueText->SetText(isPaused || values.empty() ? "-" : values[index]);
}

// ---- the games

void ChooserGameBattle::OnCreate() { PageChanges.Subscribe(this, &ChooserGameBattle::OnCentred); }

void ChooserGameBattle::OnBeginDrag(PointerEvent& event) {
  SnapCarousel::OnBeginDrag(event);
  MoveChanged.Raise(true);
}

void ChooserGameBattle::OnEndDrag(PointerEvent& event) {
  SnapCarousel::OnEndDrag(event);
  MoveChanged.Raise(false);
}

// The casino's last game stands on the left.
void ChooserGameBattle::SetData(const std::vector<PageId>& enabledGames) {
  std::vector<PageId> all(enabledGames.rbegin(), enabledGames.rend());
  if (games != all) {
    games = std::move(all);
    for (Object* old : cards->Children()) old->Destroy();
    for (PageId page : games) item.Build<BattleCarouselItem>(cards)->SetItem(page);
  }
  if (games.empty()) return;
  auto known = std::ranges::find(games, lastPlayedGame);
  // A game chosen earlier is centred again if it is still offered. Otherwise it is the middle one,
  // or the left of the two middle ones: five games give 5 - 1 - 2 = 2, four give 4 - 1 - 2 = 1.
  size_t first =
      known == games.end() ? games.size() - 1 - games.size() / 2 : static_cast<size_t>(known - games.begin());
  // Cleared once the search above has used it: OnCentred raises GameChosen only for a change, and
  // the page needs that event to ask for prices on a new visit.
  lastPlayedGame = PageId::None;
  isLaidOut = false;
  Init();
  GoToPage(static_cast<int>(first));
  isLaidOut = true;
  // While isLaidOut is false, OnCentred ignores what Init and GoToPage report, so the choice is
  // made here by hand.
  OnCentred(static_cast<int>(first));
}

void ChooserGameBattle::OnCentred(int index) {
  if (!isLaidOut) return;  // while the cards are laid out, what passes the middle isn't a choice
  PageId page = index >= 0 && index < static_cast<int>(games.size()) ? games[index] : PageId::None;
  if (page != PageId::None && std::exchange(lastPlayedGame, page) != page) GameChosen.Raise(page);
}

// ---- the page

void BattleMainSubPage::OnStart() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &BattleMainSubPage::ShowWays);
  findOpponent->Clicked.Subscribe(this, &BattleMainSubPage::FindOpponent);
  findFriend->Clicked.Subscribe(this, &BattleMainSubPage::FindFriend);
  chooser->GameChosen.Subscribe(this, &BattleMainSubPage::OnChooseGame);
  chooser->MoveChanged.Subscribe(this, &BattleMainSubPage::OnChangeMove);
  for (const auto& one : {betChooser, spinChooser}) one->Updated.Subscribe(this, &BattleMainSubPage::OnBetUpdated);
  if (auto* profiles = GetController<ProfileAvatarManager>())
    profiles->ProfileAvatarChanged.Subscribe(this,
                                             [this](const ProfileSettingsData&, ChangeProfileType) { ShowProfile(); });
  IPlayer::Changed.Subscribe(this, &BattleMainSubPage::OnPlayerChanged);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &BattleMainSubPage::OnBalance);
  blocker->SetAlpha(0);
  LetStart(false);
}

void BattleMainSubPage::OnPlayerChanged() {
  offer.reset();
  game.reset();
}

void BattleMainSubPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  // If the last visit ended while a blocker was fading, it would still be half visible; so the
  // fade is stopped and the text hidden.
  blocking.Kill();
  blocker->SetAlpha(0);
  ShowProfile();
  ShowWays();
  loadingContent->Ask([this] { AskForGames(); });
}

void BattleMainSubPage::Deactivate() {
  DefaultSubPage::Deactivate();
  for (Question* question : {&games, &params, &lobbyInfo}) question->LetGo();
}

void BattleMainSubPage::ShowProfile() {
  auto* profiles = GetController<ProfileAvatarManager>();
  if (profiles && profiles->Saved()) profile->SetWidgetFromData(profiles->Saved()->avatarData);
}

void BattleMainSubPage::AskForGames() {
  Request request = Quietly(BattleRequests::GetEnablesBattleGame());  // the page says itself that it failed
  games.Ask(request, [this](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return loadingContent->Fail();
    loadingContent->Arrive();
    std::vector<PageId> enabled;
    for (const Json& name : answer.parsedContent["enabledGames"].Items())
      if (PageId page = ReadGamePage(name.Text()); HasGame(GameOf(page).number)) AddUnique(enabled, page);
    hasGames = !enabled.empty();
    // Comes before SetData, which chooses a game and so runs OnBetUpdated: that one reads whether
    // the terms are active to decide about the line of costs.
    ShowWays();
    chooser->SetData(enabled);
  });
}

// Shows the ways to a battle that the casino offers this player. Without any, or without a game for battles, says so.
void BattleMainSubPage::ShowWays() {
  auto config = BattleRemoteConfigData::Current();
  // hasGames is true until an answer says otherwise, so the note about missing games doesn't show
  // merely because the question still runs.
  bool isOpen = hasGames && config.AreOffered();
  findOpponent->Host()->SetActive(config.EnemySearchButton);
  findFriend->Host()->SetActive(config.FriendBattleButton);
  noGames->SetActive(!isOpen);
  chooser->Host()->SetActive(isOpen);
  terms->SetActive(isOpen);
  how->Host()->SetActive(isOpen && Bet());
}

// ---- what its battles cost

void BattleMainSubPage::OnChooseGame(PageId) {
  LetStart(false);
  offer.reset();
  game.reset();
  lastBlocker = BlockerStartBattleViewerType::None;
  OnAnswers();
  AskForPrices();
}

// The prices are those of the game in the middle, and aren't shown while the cards move. If the same game comes back to
// the middle, its bet stays chosen.
void BattleMainSubPage::OnChangeMove(bool moving) {
  isMoving = moving;
  betChooser->Pause(moving);
  spinChooser->Pause(moving);
  OnBetUpdated();
}

// Asks what battles cost in the game that is chosen now. If the player chooses another one meanwhile, these answers are
// ignored.
void BattleMainSubPage::AskForPrices() {
  // The two answers may come in either order, and OnAnswers runs after each. One that fails leaves
  // its value empty, so the choosers keep their dashes and the buttons stay off.
  params.Ask(BattleRequests::GetParamsGameForBattle(Upper(PageNameMapping::GetPageName(chooser->Chosen()))),
             [this](const ReqEvtArgs& answer) {
               if (answer.IsSuccessResponse()) offer = ReadRecord<DataCurrentGameParams>(answer.parsedContent);
               OnAnswers();
             });
  lobbyInfo.Ask(GameRequests::GetLobby(GameOf(chooser->Chosen())), [this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) game = ReadRecord<LobbyGameData>(answer.parsedContent);
    OnAnswers();
  });
}

void BattleMainSubPage::OnAnswers() {
  std::vector<std::string> bets, spins;
  if (offer) {
    for (const BattleBets& one : offer->Bets) bets.push_back(one.CurrentBet.Trimmed().Text());
    for (int count : offer->Spins) spins.push_back(std::to_string(count));
  }
  if (!game || !offer) {  // there is nothing to choose until both answers are there
    betChooser->SetData({});
    spinChooser->SetData({});
  } else {
    betChooser->SetData(bets);
    spinChooser->SetData(spins);
  }
  OnBetUpdated();
}

// Null while the cards move, an answer is missing or there is nothing to pick; otherwise game and
// offer have values and Spins isn't empty. The pointer leads into offer, so it must not be kept
// once offer changes.
const BattleBets* BattleMainSubPage::Bet() const {
  size_t index = static_cast<size_t>(betChooser->Index());
  return !isMoving && game && offer && index < offer->Bets.size() && !offer->Spins.empty() ? &offer->Bets[index]
                                                                                           : nullptr;
}

// Uses Bet() without testing it, so a caller has to make sure of a bet first.
BattleCosts BattleMainSubPage::Costs() const {
  const BattleBets& bet = *Bet();
  return {bet.Stake(), bet.Price.Currency, bet.CurrentBet, offer->Spins[spinChooser->Index()]};
}

void BattleMainSubPage::OnBetUpdated() {
  using enum BlockerStartBattleViewerType;
  const BattleBets* bet = Bet();
  for (PriceLabel* one : {price.Get(), prize.Get()})
    if (!bet) one->Host()->NeedChild("Sum")->Need<Text>()->SetText("-");
  how->Host()->SetActive(bet && terms->IsActive());
  // A shortage is forgotten as soon as the chosen costs can be met, after a cheaper choice or with
  // a larger balance. StartedGame isn't a matter of cost and stays until OnChooseGame clears it.
  if (bet && lastBlocker != StartedGame && Costs().Missing() == None) lastBlocker = None;
  LetStart(bet && lastBlocker == None && !isChecking);
  // The flash may be stopped halfway between two colours, so the look is set back as well.
  flash.Kill();
  price->Host()->NeedChild("Sum")->Need<Themed>()->SetLook("text");
  if (!bet) return;
  price->Show(bet->Stake(), bet->Price.Currency);
  prize->Show(bet->Price.Amount * 2, bet->Price.Currency);
  ShowCosts();
}

// What he pays in all. Whoever has less reads so before he stakes anything: a spin that he can't pay loses the battle.
void BattleMainSubPage::ShowCosts() {
  const BattleCosts costs = Costs();
  const std::string stake = RatesText({{costs.stake, costs.currency}}), spins = MoneyText(costs.OfSpins());
  const auto& purse = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
  const bool isShort = !costs.HasCrystals() || !costs.HasMoneyFor(costs.OfSpins());
  how->Need<Themed>()->SetLook(isShort ? "error" : "quiet");
  // If both the stake and the money for the spins fall short, he reads about the stake.
  if (!costs.HasCrystals()) {
    const Decimal has = purse ? purse->GetAmountByType(costs.currency) : Decimal();
    how->SetTerm("Battles_TooDear");
    how->SetParameters({RatesText({{has, costs.currency}}), stake});
  } else if (isShort) {
    how->SetTerm("Battles_SpinsTooDear");
    how->SetParameters({spins, MoneyText(AllMoney())});
  } else {
    how->SetTerm("Battles_How");
    how->SetParameters({stake, spins});
  }
}

// What the player gets while the page is open may be enough.
void BattleMainSubPage::OnBalance() {
  if (isActive) OnBetUpdated();
}

void BattleMainSubPage::LetStart(bool on) {
  findOpponent->SetInteractable(on);
  findFriend->SetInteractable(on);
}

// ---- the start

void BattleMainSubPage::StartBattle(PairType type) {
  if (!Bet()) return;
  // Keeps OnBetUpdated from waking the buttons during the check, since the choosers can still be
  // used and call it.
  isChecking = true;
  LetStart(false);
  Costs().Check(this, [this, type, wanted = Costs(), of = chooser->Chosen()] {
    using enum BlockerStartBattleViewerType;
    // Cleared even if the page has been left meanwhile; otherwise the buttons would stay dead on
    // the next visit.
    isChecking = false;
    OnBetUpdated();
    if (!isActive || !Bet()) return;
    // If he taps at 10 spins and steps to 20 before the check is done, the costs differ and
    // nothing is started.
    if (Costs() != wanted || chooser->Chosen() != of) return;  // by now he has chosen another battle
    if (auto missing = Costs().Missing(); missing != None) ShowBlocker(missing);
    else if (game->started) ShowBlocker(StartedGame);
    else CreateBid(type);
  });
}

void BattleMainSubPage::CreateBid(PairType type) {
  const GameName name = GameOf(chooser->Chosen()).number;
  const BattleCosts costs = Costs();
  Analytic::Send({"mq_create_battle",
                  {{"type", NameOf(type)}, {"game", NameOf(name)}, {"spin", costs.spins}, {"bet", costs.bet}}});
  NeedController<BattleLobbyController>()->CreateNewBid(
      {name, costs.bet, costs.spins, ScoreStrategyType::WIN_SUM, type, costs.stake});
  NeedController<IPageNavigator>()->TryActivateSubPage(type == PairType::FRIEND ? SubPageId::BattleInvite
                                                                                : SubPageId::BattleLookingOpponent);
}

// Says for a moment why the battle can't begin.
void BattleMainSubPage::ShowBlocker(BlockerStartBattleViewerType why) {
  lastBlocker = why;
  // Has to run before the flash below is started, because it kills a running flash and resets the
  // colour. With lastBlocker set, it also turns the buttons off.
  OnBetUpdated();
  blocking.Kill();
  blocker->SetTerm(SentenceOf(why));
  blocking = Sequence(this);
  blocking.Append(FadeTo(blocker, 1, blockerTime)).AppendInterval(blockerTime).Append(FadeTo(blocker, 0, blockerTime));
  const core::ThemeLook* error = ColorThemeManager::Current().GetLook("error");
  if (why != BlockerStartBattleViewerType::MetaMoney || !error || !error->color) return;
  flash = ColorTo(price->Host()->NeedChild("Sum")->Need<Text>(), *error->color, flashTime);
  // Two loops of one second each: to the error colour and back again.
  flash.SetEase(Ease::OutExpo).SetLoops(2, Loops::Yoyo);
}

}  // namespace features::battles
