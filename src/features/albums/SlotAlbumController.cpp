/*
 * Connects one game's bet panel, its album window and the shared AlbumsModel. When the game's page
 * opens, the button and pages are built if they aren't there yet, and a little later Init
 * subscribes, draws what the model holds and asks the casino for news. Answers go into the model,
 * and SetPuzzle redraws the pages from it at currentBet. Closing the page undoes the subscriptions
 * of Init. AlbumsController fills the same model for all games at once.
 */
#include "features/albums/SlotAlbumController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/names/GameName.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/albums/AlbumRequests.h"
#include "features/albums/GetPuzzlePopup.h"
#include "features/sharing/BigWinSharingContent.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "play/BetGame.h"
#include "play/page/GamePage.h"
#include "services/text/MoneyText.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/IPageNavigator.h"

namespace features::albums {
namespace {

const Component::Known<SlotAlbumController> known;
const Component::Known<AlbumsController> allKnown;
constexpr int rulesPageIndex = 0, firstCollectionPageIndex = 1;

}  // namespace

GameName SlotAlbumController::Name() const {
  auto* game = GetInParents<BetGame>();
  return game ? game->Name() : GameName::Undefined;
}

void SlotAlbumController::OnCreate() {
  EventBusController::On<GameOpened>().Subscribe(this, &SlotAlbumController::OnGameOpened);
  EventBusController::On<GameClosed>().Subscribe(this, &SlotAlbumController::OnGameClosed);
}

// ---- in the bet panel

void SlotAlbumController::ShowButton(bool on) {
  // Building happens at the first visit that needs the button. If Build finds no album or no place
  // for it, albumsButton stays empty and the next visit tries again.
  if (!albumsButton && on) Build();
  if (albumsButton) albumsButton->Host()->SetActive(on && Remote<bool>(RemoteConfigParam::SetActiveCollections));
}

void SlotAlbumController::Build() {
  const AlbumConfig* album = albums->GetCurrentAlbum(Name());
  auto* game = GetInParents<BetGame>();
  betView = game ? game->GetBelow<BetView>(Inactive::Include) : nullptr;
  Object* place = betView ? betView->Host()->Child("Plate/Album/Button") : nullptr;
  // Leaves before albumsButton is set, so an empty button tells the other methods that this game
  // has no album to serve.
  if (!album || !place) return;
  albumsButton = place->Get<Button>();
  albumsButton->Clicked.Subscribe(this, &SlotAlbumController::OnAlbumClicked);
  // Only the opening question gets the overlay; a refresh runs without it.
  opening.waits = {overlay.Get()};
  for (const CollectionConfig& one : album->Collections) {
    auto* view = collection.Build<CollectionView>(pages);
    view->SetConfig(one);
    collectionsView.push_back(view);
  }
  // Comes after the loop, so that the carousel starts with the page of each collection in place.
  carousel->Init();
}

// ---- a visit to the game

void SlotAlbumController::OnGameOpened(const GameOpened& opened) {
  // The event is raised for the pages of other games too, so each controller picks out its own.
  if (&opened.page != GetInParents<GamePage>()) return;
  ShowButton(!IsDemo());
  World::Current().Later(WhileAlive(this, [this] {  // this frame has done enough
    // By the time this runs the page may have lost its game, and without a bet view there is no
    // bet to start from.
    if (betView && NeedInParents<GamePage>()->Play().Game()) Init(betView->Bet());
  }));
}

void SlotAlbumController::Init(Decimal bet) {
  // In a demo, or with the feature switched off, the button is hidden and the visit goes on
  // without subscriptions or requests.
  if (!albumsButton || !albumsButton->Host()->IsActive()) return;
  bool isRuleShown = CustomPrefsManager::Instance().GetPref("AlbumRuleShown", false, PrefsDataType::Custom);
  // Chosen once a visit. A first click stores the preference but leaves albumPage at 0, so the
  // album opens with its rules until the game is opened again; from then on it is 1, the first
  // collection.
  albumPage = isRuleShown ? firstCollectionPageIndex : rulesPageIndex;
  GetModel<AlbumsModel>()->ModelUpdated.Subscribe(this, &SlotAlbumController::SetPuzzle);
  if (auto* rules = window->Get<RulesPages>()) rules->Init(Name(), betView->Choice().GetBets(), bet);
  window->NeedBelow<RulesBetPagePresenter>()->BetChanged.Subscribe(this, &SlotAlbumController::OnBetChanged);
  // Must precede SetPuzzle, which counts the pieces at currentBet.
  currentBet = bet;
  SetPuzzle();  // what is known already, not the former visit's
  Ask(false);
}

void SlotAlbumController::OnGameClosed(const GameClosed& closed) {
  if (!albumsButton || &closed.page != GetInParents<GamePage>()) return;
  // Undoes what Init has subscribed, as Init subscribes anew at each visit.
  GetModel<AlbumsModel>()->ModelUpdated.Drop(this);
  window->NeedBelow<RulesBetPagePresenter>()->BetChanged.Drop(this);
  if (auto* rules = window->Get<RulesPages>()) rules->Deactivate();
  opening.LetGo();
  refreshing.LetGo();
  popup->Hide();
}

// Opening and refreshing are separate questions, and both bring the model up to date. Only an
// opening tells the player of a refusal or reports the page, such as "album_opened_with_page_0"
// for the rules. A failed refresh leaves the pages as they were.
void SlotAlbumController::Ask(bool isOpening) {
  std::string slot = GameOf(Name()).server;
  (isOpening ? opening : refreshing)
      .Ask(Quietly(AlbumRequests::GetAlbumsById(slot)), [=, this](const ReqEvtArgs& answer) {
        if (answer.IsSuccessResponse()) GetModel<AlbumsModel>()->UpdateByIdFromServerResponse(answer.content);
        if (!isOpening) return;
        if (!answer.IsSuccessResponse()) return TellQuietRefusal(answer);
        Analytic::Send({"album_opened_with_page_" + std::to_string(albumPage)});
      });
}

void SlotAlbumController::OnAlbumClicked() {
  CustomPrefsManager::Instance().SetPrefValue("AlbumRuleShown", true, PrefsDataType::Custom);
  carousel->GoToPage(albumPage);
  // The player may have changed the game's bet since Init. This runs before the sub-page is
  // activated, so that following the game's bet isn't reported as a choice made in the album.
  window->Need<RulesPages>()->ChangeBet(betView->Bet());
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(SubPageId::Albums);
  Ask(true);
}

// ---- what the player has

void SlotAlbumController::OnBetChanged(Decimal bet) {
  // The exchange stores the new bet before SetPuzzle reads it and returns the old one: going from
  // 1 to 2 compares 1 with 2, so isOther is true. An equal bet still redraws but reports nothing.
  bool isOther = std::exchange(currentBet, bet) != bet;
  SetPuzzle();
  if (isOther && window->IsActive() && !opening.IsUnderway())
    Analytic::Send({"album_change_bet_to_" + Json(bet).Text()});
}

// Redraws each page from the model alone, so it may be called at any time in a visit. The share
// button is set on both paths, because a collection finished at one bet may be unfinished at the
// next.
void SlotAlbumController::SetPuzzle() {
  const auto* model = GetModel<AlbumsModel>();
  std::string slot = GameOf(Name()).server;
  bool canShare = Remote<bool>(RemoteConfigParam::SetSharingCollections);
  for (const auto& view : collectionsView) {
    int id = view->Config().CollectionId;
    bool isFinished = model->IsCollectionFinished(slot, id, currentBet);
    view->Init(model->GetOpenedCardsForBet(slot, id, currentBet), model->GetCollectionPuzzleCount(slot, id),
               isFinished);
    // The configuration is captured by value, so the callback needs nothing from the view. Share
    // reads currentBet only at the click, and by then it is the bet that the page shows.
    if (isFinished && canShare)
      view->ShareButton()->Show([this, shared = view->Config()](ShareButtonTarget target) { Share(shared, target); });
    else view->ShareButton()->Hide();
  }
}

// At the bet of the game, whichever bet the album shows.
std::optional<std::vector<int>> SlotAlbumController::GetCurrentIds() const {
  // Takes the first collection that the model calls active. An empty list means that it has no
  // open pieces at this bet, while nullopt means that no collection is active or no pages were
  // built. betView needs no check, since pages exist only after Build has found it.
  const auto* model = GetModel<AlbumsModel>();
  std::string slot = GameOf(Name()).server;
  for (const auto& view : collectionsView)
    if (model->GetActivity(slot, view->Config().CollectionId))
      return model->GetOpenedCardsForBet(slot, view->Config().CollectionId, betView->Bet());
  return std::nullopt;
}

void SlotAlbumController::ShowNewPicture(std::function<void()> done) {
  // Asked at once, so that the album can learn of the new piece while the popup still plays.
  Ask(false);
  // Without a button the popup gets no target, and the piece shrinks where it stands.
  popup->Show(albumsButton ? albumsButton->Host() : nullptr, std::move(done));
}

void SlotAlbumController::Share(const CollectionConfig& shared, ShareButtonTarget target) {
  std::string text = Format(Term("Album_ShareDescription"), GameOf(Name()).Title(), MoneyText(currentBet));
  sharing::ShareCard(sharing::SharingDataType::Album, target,
                     {.title = Term(shared.Title), .text = text, .subject = text, .picture = shared.CollectionIcon});
}

// ---- all of them

void AlbumsController::OnStart() {
  // Loading hangs on the change of the demo state: a change to false asks for the albums, a change
  // to true does nothing.
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, [this](bool isDemo) {
    if (!isDemo) LoadDataFromServer();
  });
}

void AlbumsController::LoadDataFromServer() {
  if (!Remote<bool>(RemoteConfigParam::SetActiveCollections)) return;
  question.Ask(Quietly(AlbumRequests::GetAlbums()), [](const ReqEvtArgs& answer) {
    // After a failed answer the model keeps what it had; each game still asks for its own album
    // when it opens.
    if (answer.IsSuccessResponse()) GetModel<AlbumsModel>()->UpdateFromServerResponse(answer.content);
  });
}

}  // namespace features::albums
