#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// The clocks a frame runs on. The calendar is a third one (base/DateTime.h).
struct Clocks {
  double game = 0;  // scaled; stands still at scale 0
  double real = 0;  // since the start
  float delta = 0;  // of the game clock in this frame
  float realDelta = 0;
  float smoothDelta = 0;  // of the game clock, without jumps: for tickers and cards
  float scale = 1;
  uint64_t frame = 0;
};

// Everything that lives, and the order of a frame. Tests make a world of their own and drive its clocks.
class World : public Owner {
 public:
  World();
  ~World() override;
  static World& Current();

  // One frame: Input, Answers, starts, OnFrame, routines, Motion, OnLateFrame, Layout, Draw, end of frame.
  void Step(float seconds);
  void Run(float seconds, float frame = 1.0f / 60);  // as many frames as that takes

  Event<> Input;    // fingers and keys
  Event<> Answers;  // network, files, pictures: whatever was asked in an earlier frame
  Event<> Motion;   // tweens and clips
  Event<> Layout;
  Event<> Draw;

  // Whether the last frame changed what shows, or brought something new. Otherwise a few frames a second are enough.
  bool IsLively() const { return isLively; }
  void Overlook(uint64_t changes) { seen += changes; }  // of motion that needs few frames

  // Runs in the Answers phase of a later frame. Any thread may call it.
  void Later(std::function<void()> action);

  Clocks time;

  // One T for this world, made at its first use and gone with it: the loop of tweens, the poll of the network.
  template <class T> T& Service() {
    for (auto& [type, service] : services)
      if (type == typeid(T)) return *static_cast<T*>(service.get());
    auto made = std::make_shared<T>();
    services.emplace_back(typeid(T), made);
    return *made;
  }

  // ---- scenes
  // A scene is a template assets/scenes/NAME.json whose children become its roots. The change happens at the end of the
  // frame: what doesn't survive is destroyed and `SceneUnloaded` raised before the first hook of the new scene runs.
  struct Loading {
    float progress = 0;  // stops at 0.9 until `allowed`
    bool allowed = true, done = false;
  };
  std::shared_ptr<Loading> LoadScene(std::string name, bool allowed = true);
  const std::string& SceneName() const { return sceneName; }
  Event<std::string> SceneUnloaded;
  Event<std::string> SceneLoaded;

  std::vector<Object*> Roots() const;
  // The first active one whose path ends so, such as "Row/MenuButton".
  Object* At(std::string_view path, bool (*suits)(const Object*) = nullptr) const;
  template <class T> T* Find(Inactive inactive = Inactive::Skip) const {
    for (Object* root : Roots())
      if (T* found = root->GetBelow<T>(inactive)) return found;
    return nullptr;
  }
  template <class T> std::vector<T*> FindAll(Inactive inactive = Inactive::Skip) const {
    std::vector<T*> all;
    for (Object* root : Roots())
      for (T* one : root->GetAllBelow<T>(inactive)) all.push_back(one);
    return all;
  }

 private:
  friend class Object;
  friend class Component;
  friend class Template;
  friend struct Routine::promise_type;
  friend struct RoutineState;

  void AddRoot(std::unique_ptr<Object> root);
  void Wake(std::vector<Ref<Component>>& components);   // creation hooks of all, then enable hooks
  void Sleep(std::vector<Ref<Component>>& components);  // the reverse
  void RunStarts();
  void RunFrames(std::vector<Ref<Component>>& list, void (Component::*hook)(), bool Component::* wants);
  void RunRoutines(bool endOfFrame);
  void Resume(RoutineState& routine);
  void ChangeScene();
  void FreeGone();

  World* outer;
  std::vector<std::pair<std::type_index, std::shared_ptr<void>>> services;
  std::vector<std::unique_ptr<Object>> roots;
  std::vector<std::unique_ptr<Object>> goneObjects;
  std::vector<std::unique_ptr<Component>> goneComponents;
  std::vector<Ref<Component>> toStart, frames, lateFrames;
  std::vector<std::shared_ptr<RoutineState>> routines;
  std::mutex guard;
  std::vector<std::function<void()>> later;
  bool isLively = true;
  uint64_t seen = 0;  // of Object::changes
  std::string sceneName, nextScene;
  std::shared_ptr<Loading> loading;
};

inline Clocks& Time() { return World::Current().time; }

}  // namespace engine
