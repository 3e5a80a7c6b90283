/*
 * Runs a game's tile: its picture, title, buttons, stickers and badges, and whether the game is
 * normal, locked or to be resumed. Initialize stores the data, subscribes to the controllers and
 * hands over to SetUpGame, which starts the picture and then the status. Pictures load in a
 * coroutine that may wait, so its result is checked against the loader that is current by then.
 * UpdateStatus finds the status first and then draws it; the buttons, title, highlight and
 * recovery marker all depend on currentStatus, which the picture code reads as well.
 */
#include "lobby/tiles/LobbyGamePanel.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UIExtensions.h"
#include "lobby/favorites/LikeDislikeAnimHandler.h"
#include "lobby/games/TileVariants.h"
#include "lobby/tiles/TileTitle.h"
#include "models/lobby/IVipManager.h"
#include "shell/buttons/NavigationButton.h"

namespace lobby {
namespace {

const Component::Known<LobbyGamePanel> known;

constexpr int charCount = 13;  // of a line of the title

}  // namespace

void LobbyGamePanel::Initialize(const LobbyGamePanelData& data, int index) {
  panelPageId = data.PanelPageId;
  imageSizeType = sizeType = data.SizeType;
  container = data.LobyContainer;
  stickers = data.Stickers;
  if (auto* variants = GetController<TileVariants>())
    variants->ImageVariantChanged.Subscribe(this, &LobbyGamePanel::OnImageVariantChanged);
  if (auto* maxWin = GetController<MaxWinController>()) {
    maxWin->MaxWinTypeChanged.Subscribe(this, &LobbyGamePanel::OnMaxWinMode);
    // Applies the mode in force now instead of waiting for the next change.
    OnMaxWinMode(maxWin->ShowMaxWinContainer);
  }
  if (gameImage) gameImage->Arrived.Subscribe(this, &LobbyGamePanel::OnPictureArrived);
  auto look = std::ranges::find(defaultBackgrounds, data.SizeType, &LobbyImageSizePair::sizeType);
  if (look != defaultBackgrounds.end()) {
    Host()->SetSize(look->size);
    if (main) main->SetPictureName(look->sprite);
  }
  // The container supplies the lock and recovery sprites, so a game is set up only when both are
  // there.
  if (container && data.LobbyGame) SetUpGame(data, index);
  else loading = LoadPicture("Undefined.png", 0, false);
  if (!Container) return;
  stickerSetter.InitStickers(Container);
  stickerSetter.SetSticker(Container, stickers);
}

void LobbyGamePanel::SetUpGame(const LobbyGamePanelData& data, int index) {
  LobbyGame = data.LobbyGame;
  if (auto* trials = FindController<ITrialSpinLobbyConfig>())
    trialSpinTemplate = trials->GetTrialSpinLobbyBack(data.SizeType, false);
  imageLoadingDelay =
      delayBetweenTileGroups * static_cast<float>(tilesToLoadTogether ? index / tilesToLoadTogether : 0);
  if (title) title->SetText(Upper(GetPrettyName(pageIdForLoad == PageId::None ? LobbyGame->PageId : pageIdForLoad)));
  LoadImage(imageLoadingDelay, false);
  SetUpButtons(data);
  // A game without a page gets the lock picture and no look at its status.
  if (LobbyGame->PageId != PageId::None) return UpdateStatus();
  if (statusImage) statusImage->SetPictureName(container->LockedSprite);
  SetButtonsInteractable(false);
}

// The localized title comes first, then the name from the controller, which is looked up by the
// game's own page even if another page was asked for. Names over 13 characters go on two lines,
// except on a wide tile, which has room for one.
std::string LobbyGamePanel::GetPrettyName(PageId page) const {
  std::string name = GameOf(page).Title();
  if (name.empty()) {
    MQLogger::Log("PrettyName for " + NameOf(page) + " not found in localization");
    if (auto* names = GetController<ILobbyGamePanelsPrettyNamesController>(); names && LobbyGame)
      name = names->GetPrettyName(LobbyGame->PageId);
  }
  if (TextLength(name) <= charCount || imageSizeType == LobbyImagesSizeType::doubleHTile) return name;
  return OnTwoLines(name, charCount);
}

// ---- taps

void LobbyGamePanel::SetUpButtons(const LobbyGamePanelData& data) {
  for (const auto& button : Buttons) {
    if (!button) continue;
    auto* navigation = button->Host()->Add<shell::NavigationButton>();
    navigation->PageId = LobbyGame->PageId;
    // The button leads to the game's page, and the page that gives the tile its name travels along
    // as the parameter.
    if (pageIdForLoad != PageId::None) navigation->param = pageIdForLoad;
    navigation->AssignCallback([this] { SendClick(); });
    auto* hold = button->Get<LikeDislikeAnimHandler>();
    // Runs at the tap, not now. A press that was held has already served the like or dislike, so
    // it must not open the game too.
    navigation->AssignCheckIsClickable([check = data.CheckIsClickable, hold = Ref(hold)] {
      return (!hold || !hold->WasHeld()) && (!check || check());
    });
  }
  SetButtonsInteractable(false);
}

void LobbyGamePanel::SetButtonsInteractable(bool on) {
  for (const auto& button : Buttons)
    if (button) button->SetInteractable(on);
}

void LobbyGamePanel::SendClick() const {
  Analytic::Send(
      {"mq_lobby_game_panel_click_" + LobbyGame->ServerId, {{"lobby_panel_sprite_title", loadedImageTitle}}});
}

// ---- pictures

void LobbyGamePanel::LoadImage(float delay, bool isReloading) {
  auto* variants = GetController<TileVariants>();
  std::string variant = variants ? variants->GetCurrentImageVariant(NameOf(LobbyGame->PageId)) : "Default";
  const auto* pair = LobbyGame::FindImage(LobbyGame->ImagesList, imageSizeType);
  // Without a picture of this size no coroutine starts, so the buttons are set here.
  if (!pair) return SetButtonsInteractable(currentStatus != LobbyGameStatus::Locked);
  showTitle = pair->ShowTitle;
  ShowTitle(showTitle);
  // Ends a load that is still waiting, or two of them would compete for the same image.
  loading.Stop();
  loading = LoadPicture(pair->FileName(variant), delay, isReloading);
}

// The name is taken by value because the coroutine goes on after the caller's string is gone.
Routine LobbyGamePanel::LoadPicture(std::string name, float delay, bool isReloading) {
  if (isReloading && gameImage) {
    // A reload is called with a delay of zero, so it waits for the tile's own delay and the groups
    // change one after another. Then the old picture fades out over the background before the new
    // one is fetched.
    co_await Seconds(imageLoadingDelay);
    FadeTo(gameImage, 0, gameImage->fadeTime);
    if (main) FadeTo(main, 1, gameImage->fadeTime);
    co_await Seconds(gameImage->fadeTime + 0.2f);
  } else if (delay > 0) {
    co_await Seconds(delay);
  }
  if (currentStatus != LobbyGameStatus::Locked) SetButtonsInteractable(true);
  auto* images = GetController<TileDownloads>();
  if (!images) co_return;
  image = images->GetLoader(name);
  auto set = [this, name, loader = image.get()] {
    // Another load may have replaced the loader meanwhile; a late answer for the old one is then
    // dropped. A loader that ended without a sprite leaves the tile as it is.
    if (image.get() == loader && loader->sprite) SetPicture(name, loader->sprite);
  };
  if (image->status == TileImage::Status::Running) image->Completed.Subscribe(this, set);
  else set();
}

void LobbyGamePanel::SetPicture(const std::string& name, const PicturePtr& sprite) {
  loadedImageTitle = name;
  if (!gameImage) return;
  gameImage->SetAlpha(1);  // it fades in by itself
  gameImage->SetPicture(sprite);
}

// Lets a single tile show its tall picture while it stands alone. Only imageSizeType changes;
// sizeType keeps the original, so switching off finds the way back. The picture loads again only
// if the size really differs.
void LobbyGamePanel::StandAlone(bool on) {
  using enum LobbyImagesSizeType;
  const auto* tall = LobbyGame ? LobbyGame::FindImage(LobbyGame->ImagesList, doubleVTile) : nullptr;
  bool grows = on && sizeType == singleTile && tall && Picture::Exists(tall->ImageTitle);
  if (auto now = grows ? doubleVTile : sizeType; std::exchange(imageSizeType, now) != now) LoadImage(0, false);
}

void LobbyGamePanel::OnPictureArrived() {
  // The background waits for one fade time before it goes, so that the picture has covered it by
  // then.
  if (main) FadeTo(main, 0, gameImage->fadeTime).SetDelay(gameImage->fadeTime);
}

void LobbyGamePanel::OnImageVariantChanged(std::string page) {
  if (LobbyGame && NameOf(LobbyGame->PageId) == page) LoadImage(0, true);
}

// ---- status

void LobbyGamePanel::UpdateLobbyGameInfo(LobbyGameInfo* info) {
  // The same info again changes nothing. Otherwise the old one is let go before the pointer moves,
  // or it would keep calling this tile. The status is not looked up here.
  if (lobbyGameInfo.Get() == info) return;
  if (lobbyGameInfo) lobbyGameInfo->InfoUpdated.Unsubscribe(this, &LobbyGamePanel::OnInfoUpdated);
  lobbyGameInfo = info;
  if (info) info->InfoUpdated.Subscribe(this, &LobbyGamePanel::OnInfoUpdated);
  if (Container) stickerSetter.SetSticker(Container, stickers);
}

void LobbyGamePanel::UpdateStatus() {
  // Must come before ShowStatus, which draws from currentStatus.
  currentStatus = FindStatus();
  ShowStatus();
  if (favoriteItem)
    favoriteItem->SetupPageId(pageIdForLoad == PageId::None ? panelPageId : pageIdForLoad,
                              currentStatus != LobbyGameStatus::Locked);
  SetButtonsInteractable(currentStatus != LobbyGameStatus::Locked);
  if (currentStatus != LobbyGameStatus::Locked) maxWinRule.UpdatePriority(PriorityRule::IsOpenGame, true);
}

// Locked and Recovery are returned only when both the game and its info are there, and ShowStatus
// and ShowLocked rely on that when they use them unchecked. A lock wins over a bet to resume.
LobbyGameStatus LobbyGamePanel::FindStatus() {
  if (!LobbyGame || !lobbyGameInfo || LobbyGame->PageId == PageId::None) return LobbyGameStatus::Normal;
  if (auto* vip = FindController<IVipManager>()) {
    if (vip->IsGameLockedForVipStatus(lobbyGameInfo)) return LobbyGameStatus::Locked;
    isLastAddedGame = panelPageId == vip->LastAddedPageId();
    auto* maxWin = GetController<MaxWinController>();
    // Whether this is the last added game is known only now, after Initialize has applied the
    // mode, so the mode that depends on it is applied again.
    if (isLastAddedGame && maxWin && maxWin->ShowMaxWinContainer == ShowMaxWinContainer::ShowLastOnly)
      OnMaxWinMode(ShowMaxWinContainer::ShowLastOnly);
  }
  if (lobbyGameInfo->Locked || !HasPage(LobbyGame->PageId)) return LobbyGameStatus::Locked;
  return lobbyGameInfo->Started || HasUnfinishedBet() ? LobbyGameStatus::Recovery : LobbyGameStatus::Normal;
}

// One that was left since the game page last looked.
bool LobbyGamePanel::HasUnfinishedBet() const {
  auto number = [](const std::string& text) -> std::optional<uint64_t> {
    uint64_t value = 0;
    auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be a number: "12a" and an empty text both give nothing.
    return fault == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
  };
  auto last = number(lobbyGameInfo->LastUnfinishedBet);
  if (!last) return false;
  std::string seen =
      CustomPrefsManager::Instance().GetPref(lobbyGameInfo->Name + "LastUnfinishedBet", "", PrefsDataType::Custom);
  // Bet numbers are compared by size: last 105 against seen 100 is unfinished, 100 against 100 is
  // not. With nothing seen yet, zero stands in.
  return *last > number(seen).value_or(0);
}

void LobbyGamePanel::ShowStatus() {
  if (lobbyGameInfo) ShowBadge();
  if (currentStatus == LobbyGameStatus::Locked) return ShowLocked();
  bool recovers = currentStatus == LobbyGameStatus::Recovery;
  if (stateHolder) stateHolder->SetEnabled(false);
  ShowTitle(showTitle);
  SetHighlight(recovers);
  // An empty name hides the marker.
  if (!recovers) return ShowRecovery("");
  // If the game is open to all, or there is no badge to ask, the general sprite serves; otherwise
  // the badge picks one for the statuses.
  bool forAll = Contains(lobbyGameInfo->EnableStatuses, VipStatus::None) || !trialSpinItem;
  ShowRecovery(forAll ? container->RecoverySprite : trialSpinItem->GetRecoverySprite(lobbyGameInfo->EnableStatuses));
  if (comingSoonLabel) comingSoonLabel->SetActive(false);
}

// A locked game that offers a trial looks inviting: highlighted, without title or lock, and with
// no recovery marker. One without a trial gets the lock and the label, and the marker too if it
// was started.
void LobbyGamePanel::ShowLocked() {
  MQLogger::Log("Game " + LobbyGame->ServerId + " locked.");
  bool offersTrial = lobbyGameInfo->OffersTrial();
  ShowRecovery(lobbyGameInfo->Started && !offersTrial ? container->RecoverySprite : "");
  SetHighlight(offersTrial);
  ShowTitle(showTitle && !offersTrial);
  if (stateHolder) stateHolder->SetEnabled(!offersTrial);
  if (offersTrial) return;
  if (statusImage) statusImage->SetPictureName(container->LockedSprite);
  if (comingSoonLabel) comingSoonLabel->SetActive(true);
}

void LobbyGamePanel::ShowBadge() {
  if (lobbyGameInfo->TrialBetsDelta && !lobbyGameInfo->EnableStatuses.empty()) {
    if (comingSoonLabel) comingSoonLabel->SetActive(false);
    // Built once, on first need; later calls only refresh it below, even when the offer has ended.
    if (trialSpinTemplate && !trialSpinItem && badges) {
      Object* badge = trialSpinTemplate.Build(badges);
      trialSpinItem = badge->GetBelow<ITrialSpinLobbyItem>(Inactive::Include);
      if (trialSpinItem) trialSpinItem->Init(*LobbyGame, loadedImageTitle, pageIdForLoad);
    }
  }
  if (trialSpinItem) trialSpinItem->SetItemStatus(*lobbyGameInfo, title ? title->Host() : nullptr);
}

void LobbyGamePanel::ShowTitle(bool on) {
  if (title && title->IsEnabled() != on) title->SetEnabled(on);
}

void LobbyGamePanel::ShowRecovery(const std::string& picture) {
  // The old picture may stay on the marker, as the block around it is hidden when the name is
  // empty.
  if (recoveryMarker && !picture.empty()) recoveryMarker->SetPictureName(picture);
  if (recoveryBlock) recoveryBlock->SetActive(!picture.empty());
}

void LobbyGamePanel::SetHighlight(bool on) {
  if (gameImage) gameImage->SetEffect(on ? highlight : Effect());
}

void LobbyGamePanel::OnMaxWinMode(ShowMaxWinContainer mode) {
  // This mode leaves the rule as it was; it does not switch it off.
  if (mode == ShowMaxWinContainer::None) return;
  bool shows = mode == ShowMaxWinContainer::ShowAll || (mode == ShowMaxWinContainer::ShowLastOnly && isLastAddedGame);
  maxWinRule.UpdatePriority(PriorityRule::VendorRemoteConfigAnswer, shows);
}

}  // namespace lobby
