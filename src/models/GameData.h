#pragma once
#include <memory>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "models/IParsable.h"

namespace models {

// The ten models, and the order in which each hears an answer: a balance finds the reason of its change already taken.
// They last as long as the process; a restart of the scenes only drops their listeners.
class GameData : public Owner {
 public:
  static GameData& Instance();

  void Init();         // listens to the transport of the present scenes; before anybody else does
  void ResetModels();  // nobody plays any more; also empties what belonged to a player when another one comes
  void ResetAllModelsListeners();
  void UpdateModels();

  template <class T> T* GetModel() const {
    for (const auto& model : parsables)
      if (T* found = dynamic_cast<T*>(model.get())) return found;
    return nullptr;
  }

  void OnResponseReceived(const ReqEvtArgs& args, const Request& request);

 private:
  GameData();
  void OnPlayerChanged();
  std::vector<std::unique_ptr<IParsable>> parsables;
  Ref<INetworkTransportSystem> networkManager;
};

// The short way to say it: `GetModel<PlayerModel>()->Demo()`.
template <class T> T* GetModel() { return GameData::Instance().GetModel<T>(); }

}  // namespace models
