/*
 * Turns a tap on a tile into a page: the button calls OnClick, which sends guests to the login
 * page and everybody else to Open, which subclasses may override. Initialize supplies the page,
 * the size and the stickers.
 */
#include "lobby/tiles/LinkPanel.h"

#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {

void LinkPanel::OnCreate() {
  if (!button) button = Get<Button>();
  if (!button) return;
  button->Clicked.Subscribe(this, [this] {
    // Asked at every tap, so the check may arrive after the subscription; without one, taps pass.
    if (!isClickable || isClickable()) OnClick();
  });
}

void LinkPanel::Initialize(const LobbyGamePanelData& data, int) {
  panelPageId = data.PanelPageId;
  sizeType = data.SizeType;
  isClickable = data.CheckIsClickable;
  Host()->SetSize(SizeOfTile(data.SizeType));
  if (!stickersContainer) return;
  stickerSetter.InitStickers(stickersContainer);
  stickerSetter.SetSticker(stickersContainer, data.Stickers);
}

void LinkPanel::OnClick() {
  if (IsDemo()) shell::OpenPage(PageId::Login, {}, true);
  else Open();
}
void LinkPanel::Open() { shell::OpenPage(panelPageId); }

}  // namespace lobby
