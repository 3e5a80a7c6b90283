#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/files/Content.h"

namespace api {

// Brings a game's root and its animations here before its page shows them. A name keeps its download until it is
// released.
class GamesAsyncDownloadManager : public Manager {
 public:
  void SetDownloadRoot(const std::string& gameRootName) { Start(downloadRootHandles, gameRootName); }
  FetchHandle SetDownloadAnimations(const std::string& name) { return Start(downloadAnimationsHandles, name); }
  bool RootIsLoading(const std::string& gameRootName) const { return IsLoading(downloadRootHandles, gameRootName); }
  bool AnimationsIsLoading(const std::string& name) const { return IsLoading(downloadAnimationsHandles, name); }
  bool IsLoaded(const std::string& name) const;        // a root or animations
  bool IsLost(const std::string& gameRootName) const;  // nobody answered: perhaps there is no network
  bool HasNoRoom(const std::string& gameRootName) const;
  float GetLoadingProgress(const std::string& gameRootName, const std::string& gameAnimationsName) const;

  // Builds the root below `parent` on a later frame. The callback gets nothing when the root never came.
  void InstantiateAsync(const std::string& gameRootName, Object* parent, std::function<void(Object*)> callback);

  void ReleaseGameRootHandle(const std::string& gameRootName) { downloadRootHandles.erase(gameRootName); }
  void ReleaseGameAnimationHandle(const std::string& name) { downloadAnimationsHandles.erase(name); }

  // What a game needs before it opens: its root and, if they are shown, the animations that it has.
  static std::vector<std::string> PackagesOf(const std::string& gameRootName, bool showsAnimations);
  static bool Has(const std::string& name);           // here, or on the content server
  static FetchHandle Bring(const std::string& name);  // a package by its name, or what stands in assets/
  // A root stands in assets/games/, in the folder of its game: "Brellow" is games/brellow/Brellow. Other names are
  // taken as they are.
  static std::string ContentName(const std::string& name);

 private:
  using Handles = std::map<std::string, FetchHandle>;
  static FetchHandle Start(Handles& handles, const std::string& name);
  static bool IsLoading(const Handles& handles, const std::string& name);
  Routine CoInstantiate(std::string name, Ref<Object> parent, std::function<void(Object*)> callback);
  Handles downloadRootHandles, downloadAnimationsHandles;
  std::set<std::string> instantiating;
};

}  // namespace api
