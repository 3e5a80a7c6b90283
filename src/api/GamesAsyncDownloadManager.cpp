/*
 * Keeps the downloads of game roots and animations by name, and builds a root in the scene once
 * its content is here. The two maps of handles answer all questions about state and progress, and
 * a name that was never started or has been released is simply absent from them. Building is
 * separate from downloading: it doesn't look at the handles but at whether the template exists, so
 * the caller has to wait for the download first.
 */
#include "api/GamesAsyncDownloadManager.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace api {
namespace {
const Component::Known<GamesAsyncDownloadManager> known;
constexpr double partOfFrame = 0.006;  // seconds
}  // namespace

// A template that exists under the very name wins over the one in the game's folder.
std::string GamesAsyncDownloadManager::ContentName(const std::string& name) {
  return Template::Exists(name) ? name : "games/" + Lower(name) + "/" + name;
}

std::vector<std::string> GamesAsyncDownloadManager::PackagesOf(const std::string& gameRootName, bool showsAnimations) {
  // "Brellow" looks for "BrellowAnimations". A game without such a package needs its root alone,
  // so nobody waits for a download that can't come.
  const std::string animations = gameRootName + "Animations";
  if (showsAnimations && Content::Shared().IsPackage(animations)) return {gameRootName, animations};
  return {gameRootName};
}

bool GamesAsyncDownloadManager::Has(const std::string& name) {
  return Content::Shared().IsPackage(name) || Template::Exists(ContentName(name));
}

FetchHandle GamesAsyncDownloadManager::Bring(const std::string& name) {
  const std::string root = ContentName(name);
  // A package goes before a template of the same name. A name that is neither is still asked for
  // as it is, so the handle tells how that ended.
  return Content::Shared().Get(!Content::Shared().IsPackage(name) && Template::Exists(root) ? root + ".json" : name);
}

FetchHandle GamesAsyncDownloadManager::Start(Handles& handles, const std::string& name) {
  FetchHandle& handle = handles[name];
  // A download that runs or is done is shared by later callers; only a failed one is begun anew.
  // `handle` is a reference, so the new one replaces the old in the map.
  if (!handle || handle->status == Fetch::Status::Failed) handle = Bring(name);
  return handle;
}

bool GamesAsyncDownloadManager::IsLoading(const Handles& handles, const std::string& name) {
  auto found = handles.find(name);
  return found != handles.end() && !found->second->IsDone();
}

bool GamesAsyncDownloadManager::IsLoaded(const std::string& name) const {
  // Roots are searched first, and the first map that has the name decides.
  for (const Handles* handles : {&downloadRootHandles, &downloadAnimationsHandles})
    if (auto found = handles->find(name); found != handles->end()) return found->second->status == Fetch::Status::Done;
  return false;
}

bool GamesAsyncDownloadManager::IsLost(const std::string& gameRootName) const {
  auto found = downloadRootHandles.find(gameRootName);
  return found != downloadRootHandles.end() && !found->second->wasAnswered;
}

bool GamesAsyncDownloadManager::HasNoRoom(const std::string& gameRootName) const {
  auto found = downloadRootHandles.find(gameRootName);
  return found != downloadRootHandles.end() && found->second->hasNoRoom;
}

float GamesAsyncDownloadManager::GetLoadingProgress(const std::string& root, const std::string& animations) const {
  auto rootHandle = downloadRootHandles.find(root);
  if (rootHandle == downloadRootHandles.end()) return 0;
  auto handle = downloadAnimationsHandles.find(animations);
  // The two parts are multiplied: a root at 1 with animations at 0.5 gives 0.5, and so does a root
  // at 0.5 whose animations were never asked for.
  return rootHandle->second->progress * (handle == downloadAnimationsHandles.end() ? 1 : handle->second->progress);
}

void GamesAsyncDownloadManager::InstantiateAsync(const std::string& name, Object* parent,
                                                 std::function<void(Object*)> callback) {
  if (!instantiating.insert(name).second) return;  // it is being built already, for the first caller
  CoInstantiate(name, parent, std::move(callback));
}

// Building the objects, creating their components and starting them all take long, so each has a frame of its own.
Routine GamesAsyncDownloadManager::CoInstantiate(std::string name, Ref<Object> parent,
                                                 std::function<void(Object*)> callback) {
  co_await NextFrame();
  // The parent may have gone during the wait. The name must be freed here too, or this root could
  // never be built again. The callback isn't called.
  if (!parent) co_return void(instantiating.erase(name));
  std::string content = ContentName(name);
  Ref<Object> root;
  if (Template::Exists(content)) {
    // Each round gets 6 milliseconds, and the rest goes on in the next frame.
    Template::Building building{Template(content)};
    while (!building.GoOn(partOfFrame)) co_await NextFrame();
    // Building may have taken many frames, so the parent is checked once more.
    if (!parent) co_return void(instantiating.erase(name));
    // Placed inactive, so that its start falls into the next frame.
    root = building.Place(parent, [](Object& built) { built.SetActive(false); });
  } else MQLogger::LogError("Failed to instantiate game root " + name);
  co_await NextFrame();
  // Freed before the callback, which may then ask for the same root again.
  instantiating.erase(name);
  if (root) root->SetActive(true);
  callback(root);
}

}  // namespace api
