#pragma once
#include <deque>
#include <string>

#include "core/Manager.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Template.h"
#include "services/push/PushManager.h"
#include "shell/push/PushData.h"

namespace shell {

// The card that slides in over the page. Its templates bring their look, places and times.
class IDataPushCard {
 public:
  virtual ~IDataPushCard() = default;
  virtual void Init(const PushData& data, bool pictureComes) = 0;
  virtual void SetDownloadedSprite(PicturePtr picture) = 0;  // nothing: it couldn't be had
  virtual Routine RunPopup() = 0;                            // comes, stays and goes
};

class ILobbyTileUpdater {
 public:
  virtual ~ILobbyTileUpdater() = default;
  virtual void UpdateTileFromPushData(const PushData& data) = 0;
};

// Shows what the casino pushes into the client: cards, one after the other, or a changed tile in the lobby.
class DataPushManager : public Manager {
 public:
  bool IsPageLocked(PageId page) const;
  void CloseMenuAndPopups();  // a tapped card is about to change the page, and the menu closes with that

  void OnStart() override;

 private:
  void AddDataPushPopUp(const DataPush& push);
  bool IsExcepted(PageId page) const;
  void Show(const PushData& data);
  void Queue(Ref<IDataPushCard> card);
  Routine ShowAll();
  void Forget();

  Template universalTemplate = field("universalTemplate");
  Template bigWinTemplate = field("bigWinTemplate");
  Ref<Object> content = field("content");
  float timeWaitNextPopup = field("timeWaitNextPopup", 1.0f);
  int minLengthForUrl = field("minLengthForUrl", 5);

  std::deque<Ref<IDataPushCard>> popupList;
  std::string lastMessageID;
  Routine showing;
};

}  // namespace shell
