#include "lobby/tiles/LobbyGamePanelDoubleSkin.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/GameNameMapping.h"
#include "core/IPlayer.h"
#include "models/lobby/IVipManager.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {
namespace {

const Component::Known<LobbyGameDoubleSkinPanelPart> part("LobbyGameDoubleSkinPanelPart");
const Component::Known<LobbyGamePanelDoubleSkin> panel("LobbyGamePanelDoubleSkin");

std::string TitleOf(const LobbyImages& images) {
  const auto* image = LobbyGame::FindImage(images, LobbyImagesSizeType::singleTile);
  return image ? image->ImageTitle : "";
}

}  // namespace

std::vector<std::string> LobbyGameDoubleSkin::PictureNames(LobbyImagesSizeType size, std::string_view variant) const {
  if (size != LobbyImagesSizeType::doubleHTile) return LobbyGame::PictureNames(size, variant);
  std::vector<std::string> names;
  for (const LobbyImages* images : {&ImagesListLeftPart, &ImagesListRightPart})
    if (const auto* image = FindImage(*images, LobbyImagesSizeType::singleTile)) names.push_back(image->FileName(variant));
  return names;
}

void LobbyGameDoubleSkinPanelPart::Initialize(PageId page, PageId skinPage, const LobbyImages& images, const std::function<bool()>& isClickable) {
  pageId = page, skinPageId = skinPage, check = isClickable;
  if (title) title->SetText(GameNameMapping::GetPrettyGameName(GameNameMapping::GetGameNameByIdPageId(skinPage)));
  if (std::string picture = TitleOf(images); gameImage && !picture.empty()) gameImage->SetPictureName(picture);
  if (button) button->Clicked.Subscribe(this, &LobbyGameDoubleSkinPanelPart::Open);
}

void LobbyGameDoubleSkinPanelPart::SetOpen(bool isOpen) {
  if (button) button->SetInteractable(isOpen);
}

void LobbyGameDoubleSkinPanelPart::Open() {
  if (check && !check()) return;
  Analytic::Send({"mq_double_skin_lobby_panel_click", {{"mq_demo", IsDemo()}, {"game_name", NameOf(skinPageId)}}});
  shell::OpenPage(pageId, skinPageId);
}

void LobbyGamePanelDoubleSkin::Initialize(const LobbyGamePanelData& data, int) {
  panelPageId = data.PanelPageId;
  game = data.LobbyGame;
  if (stickersContainer) {
    stickerSetter.InitStickers(stickersContainer);
    stickerSetter.SetSticker(stickersContainer, data.Stickers);
  }
  auto* both = dynamic_cast<LobbyGameDoubleSkin*>(game.get());
  if (!both) return;
  if (leftPanelPart) leftPanelPart->Initialize(panelPageId, both->LeftPartPageId, both->ImagesListLeftPart, data.CheckIsClickable);
  if (rightPanelPart) rightPanelPart->Initialize(panelPageId, both->RightPartPageId, both->ImagesListRightPart, data.CheckIsClickable);
  UpdateStatus();
}

void LobbyGamePanelDoubleSkin::UpdateLobbyGameInfo(LobbyGameInfo* info) {
  if (lobbyGameInfo.Get() == info) return;
  if (lobbyGameInfo) lobbyGameInfo->InfoUpdated.Unsubscribe(this, &LobbyGamePanelDoubleSkin::OnInfoUpdated);
  lobbyGameInfo = info;
  if (info) info->InfoUpdated.Subscribe(this, &LobbyGamePanelDoubleSkin::OnInfoUpdated);
}

void LobbyGamePanelDoubleSkin::UpdateStatus() {
  auto* vip = GetController<IVipManager>();
  bool isLocked = lobbyGameInfo && (lobbyGameInfo->Locked || (vip && vip->IsGameLockedForVipStatus(lobbyGameInfo)));
  if (lockedState) lockedState->SetActive(isLocked);
  if (recoveryState) recoveryState->SetActive(!isLocked && lobbyGameInfo && lobbyGameInfo->Started);
  for (auto* one : {leftPanelPart.Get(), rightPanelPart.Get()})
    if (one) one->SetOpen(!isLocked);
}

}  // namespace lobby
