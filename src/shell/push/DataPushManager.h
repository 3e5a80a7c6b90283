#pragma once
#include <deque>
#include <string>

#include "core/Manager.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Template.h"
#include "services/push/PushManager.h"
#include "shell/push/PushData.h"

namespace shell {

// The card of a push, which slides in over the page.
class IDataPushCard {
 public:
  virtual ~IDataPushCard() = default;
  virtual void Init(const PushData& data, bool pictureComes) = 0;
  virtual void SetDownloadedSprite(PicturePtr picture) = 0;  // nullptr if the picture couldn't be loaded
  virtual Routine RunPopup() = 0;                            // shows the card, and ends when it is gone
};

class ILobbyTileUpdater {
 public:
  virtual ~ILobbyTileUpdater() = default;
  virtual void UpdateTileFromPushData(const PushData& data) = 0;
};

// Handles pushes from the casino: shows them as cards, one after the other, or changes a tile in the lobby.
class DataPushManager : public Manager {
 public:
  bool IsPageLocked(PageId page) const;

  void OnStart() override;

 private:
  void AddDataPushPopUp(const DataPush& push);
  bool IsExcepted(PageId page) const;
  void Show(const PushData& data);
  struct Waiting {
    Ref<IDataPushCard> card;
    PushData data;
  };
  void Queue(Waiting card);
  Routine ShowAll();
  void Forget();

  Template universalTemplate = field("universalTemplate");
  Template bigWinTemplate = field("bigWinTemplate");
  Ref<Object> content = field("content");
  float timeWaitNextPopup = field("timeWaitNextPopup", 1.0f);
  int minLengthForUrl = field("minLengthForUrl", 5);

  std::deque<Waiting> popupList;
  std::string lastMessageID;
  Routine showing;
};

}  // namespace shell
