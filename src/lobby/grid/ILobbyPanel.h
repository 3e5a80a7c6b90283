#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "lobby/games/LobbyGameContainer.h"

namespace lobby {

// What a panel of the lobby is set up with.
struct LobbyGamePanelData {
  std::shared_ptr<LobbyGameContainer> LobyContainer;
  std::shared_ptr<lobby::LobbyGame> LobbyGame;  // absent for the panels of features
  LobbyImagesSizeType SizeType = LobbyImagesSizeType::singleTile;
  Ref<Object> Holder;  // what it is laid out in
  PageId PanelPageId{};
  std::function<bool()> CheckIsClickable;
  std::vector<Sticker> Stickers;
};

// How large tiles are; the games' own templates say the same.
inline Vec2 SizeOfTile(LobbyImagesSizeType size) {
  return {size == LobbyImagesSizeType::doubleHTile ? 729.0f : 353.0f,
          size == LobbyImagesSizeType::doubleVTile ? 589.0f : 283.0f};
}

// Everything that can stand in the lobby: games, and whatever features put there.
class ILobbyPanel {
 public:
  virtual ~ILobbyPanel() = default;
  virtual void Initialize(const LobbyGamePanelData& data, int index) = 0;  // its place in the lobby's list
  virtual void UpdateStatus() = 0;
  virtual PageId GetPanelPageId() const = 0;
  virtual void EnableTile() {}  // shown and hidden by a filter
  virtual void DisableTile() {}
};

// A tile that stretches over its whole column where nothing shows beside it.
class IStretchingTile {
 public:
  virtual ~IStretchingTile() = default;
  virtual void StandAlone(bool on) = 0;
  virtual bool IsTall() const = 0;
};

}  // namespace lobby
