/*
 * Fills a wide tile that shows one game in two looks and keeps its state current. Initialize gives
 * each half its own page and pictures plus the click check they share, then UpdateStatus works out
 * from the game's info whether the tile is locked, offers trial spins or has a started game, and
 * passes the outcome to both halves. UpdateLobbyGameInfo just moves the subscription, so new info
 * shows with its next InfoUpdated or with a call of UpdateStatus.
 */
#include "lobby/tiles/LobbyGamePanelDoubleSkin.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "lobby/favorites/LikeDislikeAnimHandler.h"
#include "lobby/tiles/TileTitle.h"
#include "models/lobby/IVipManager.h"
#include "shell/buttons/NavigationButton.h"

namespace lobby {
namespace {

const Component::Known<LobbyGameDoubleSkinPanelPart> part;
const Component::Known<LobbyGamePanelDoubleSkin> panel;

constexpr int charCount = 13;  // of a line of the title

}  // namespace

// A wide tile is made of two single pictures, left before right, so it asks each list for its
// singleTile entry. A side without one is left out, and the result may hold fewer than two names.
std::vector<std::string> LobbyGameDoubleSkin::PictureNames(LobbyImagesSizeType size, std::string_view variant) const {
  if (size != LobbyImagesSizeType::doubleHTile) return LobbyGame::PictureNames(size, variant);
  std::vector<std::string> names;
  for (const LobbyImages* images : {&ImagesListLeftPart, &ImagesListRightPart})
    if (const auto* image = FindImage(*images, LobbyImagesSizeType::singleTile))
      names.push_back(image->FileName(variant));
  return names;
}

void LobbyGameDoubleSkinPanelPart::Initialize(const LobbyGame& game, PageId skinPage, const LobbyImages& images,
                                              const std::function<bool()>& isClickable) {
  skinPageId = skinPage;
  if (title) title->SetText(Upper(PrettyName()));
  LoadImage(images);
  if (!button) return;
  auto* navigation = button->Host()->Add<shell::NavigationButton>();
  navigation->PageId = game.PageId;
  navigation->param = skinPage;
  navigation->AssignCallback([id = game.ServerId, navigation] {
    if (navigation->IsRefused()) return;  // which it tells itself
    Analytic::Send({"mq_double_skin_lobby_panel_click", {{"mq_demo", IsDemo()}, {"game_name", id}}});
  });
  // A press that the like/dislike handler counted as a hold must not also open the game. A missing
  // handler or an empty isClickable blocks nothing.
  navigation->AssignCheckIsClickable([isClickable, hold = Ref(button->Get<LikeDislikeAnimHandler>())] {
    return (!hold || !hold->WasHeld()) && (!isClickable || isClickable());
  });
}

std::string LobbyGameDoubleSkinPanelPart::PrettyName() const {
  std::string name = GameOf(skinPageId).Title();
  if (name.empty()) {
    MQLogger::LogError("PrettyName for " + NameOf(skinPageId) + " not found in localization");
    if (auto* names = GetController<ILobbyGamePanelsPrettyNamesController>()) name = names->GetPrettyName(skinPageId);
  }
  // A name of length 13 stays on one line, one of 14 is broken up.
  return TextLength(name) > charCount ? OnTwoLines(name, charCount) : name;
}

void LobbyGameDoubleSkinPanelPart::LoadImage(const LobbyImages& images) {
  const auto* pair = LobbyGame::FindImage(images, LobbyImagesSizeType::singleTile);
  auto* manager = GetController<TileDownloads>();
  if (!gameImage || !pair || !manager) return;
  image = manager->GetLoader(pair->FileName("Default"));
  auto set = [this] {
    if (image->sprite) gameImage->SetPicture(image->sprite);
  };
  // A load that has already ended won't raise Completed for a late subscriber, so its picture is
  // set at once. After a failed load the sprite is null and the tile keeps the picture it has.
  if (image->status == TileImage::Status::Running) image->Completed.Subscribe(this, set);
  else set();
}

void LobbyGameDoubleSkinPanelPart::SetOpen(bool isOpen, bool showsTitle, const Effect& look) {
  if (gameImage) gameImage->SetEffect(look);
  if (title) title->SetEnabled(showsTitle);
  if (button) button->SetInteractable(isOpen);
  if (favoriteItem) favoriteItem->SetupPageId(skinPageId, isOpen);
}

void LobbyGameDoubleSkinPanelPart::ShowTrial(const LobbyGame& game, const LobbyGameInfo& info, bool isOffered) {
  auto* trials = FindController<ITrialSpinLobbyConfig>();
  // The badge is built once, on the first offer; trialSpinItem then keeps later calls from
  // stacking another. Those calls still pass on the status, even when the offer is over.
  Template badge = trials && isOffered && badges && !trialSpinItem
                       ? trials->GetTrialSpinLobbyBack(LobbyImagesSizeType::doubleHTile, true)
                       : Template();
  if (badge) {
    trialSpinItem = badge.Build(badges)->GetBelow<ITrialSpinLobbyItem>(Inactive::Include);
    if (trialSpinItem) trialSpinItem->Init(game, "", skinPageId);
  }
  if (trialSpinItem) trialSpinItem->SetItemStatus(info, title ? title->Host() : nullptr);
}

void LobbyGamePanelDoubleSkin::Initialize(const LobbyGamePanelData& data, int) {
  panelPageId = data.PanelPageId;
  game = data.LobbyGame;
  if (stickersContainer) {
    stickerSetter.InitStickers(stickersContainer);
    stickerSetter.SetSticker(stickersContainer, data.Stickers);
  }
  // Any other kind of game, or none, ends here with page and stickers set but both halves
  // untouched.
  auto* both = dynamic_cast<LobbyGameDoubleSkin*>(game.get());
  if (!both) return;
  if (leftPanelPart)
    leftPanelPart->Initialize(*both, both->LeftPartPageId, both->ImagesListLeftPart, data.CheckIsClickable);
  if (rightPanelPart)
    rightPanelPart->Initialize(*both, both->RightPartPageId, both->ImagesListRightPart, data.CheckIsClickable);
  UpdateStatus();
}

void LobbyGamePanelDoubleSkin::UpdateLobbyGameInfo(LobbyGameInfo* info) {
  // Without this check, the same info given twice would be subscribed twice. Null is allowed and
  // leaves the tile following nothing, which UpdateStatus treats as not locked.
  if (lobbyGameInfo.Get() == info) return;
  if (lobbyGameInfo) lobbyGameInfo->InfoUpdated.Unsubscribe(this, &LobbyGamePanelDoubleSkin::OnInfoUpdated);
  lobbyGameInfo = info;
  if (info) info->InfoUpdated.Subscribe(this, &LobbyGamePanelDoubleSkin::OnInfoUpdated);
}

void LobbyGamePanelDoubleSkin::UpdateStatus() {
  auto* vip = FindController<IVipManager>();
  bool isLocked = lobbyGameInfo && (lobbyGameInfo->Locked || !HasPage(panelPageId) ||
                                    (vip && vip->IsGameLockedForVipStatus(lobbyGameInfo)));
  bool offersTrial = lobbyGameInfo && lobbyGameInfo->OffersTrial();
  // False just for a locked game with trial spins: lock, stickers and titles are then hidden and
  // the pictures highlighted. Locked without an offer shows the lock and keeps the titles.
  bool showsOwn = !isLocked || !offersTrial;  // else the badges say it all
  bool goesOn = !isLocked && lobbyGameInfo && lobbyGameInfo->Started;
  if (lockedState) lockedState->SetActive(isLocked && !offersTrial);
  if (stickersContainer) stickersContainer->Host()->SetActive(showsOwn);
  if (recoveryState) recoveryState->SetActive(goesOn);
  for (auto* one : {leftPanelPart.Get(), rightPanelPart.Get()}) {
    if (!one) continue;
    // The buttons follow the lock alone, so an offer of trial spins doesn't make a locked half
    // clickable.
    one->SetOpen(!isLocked, showsOwn, goesOn || !showsOwn ? highlight : Effect());
    if (game && lobbyGameInfo) one->ShowTrial(*game, *lobbyGameInfo, offersTrial);
  }
}

}  // namespace lobby
