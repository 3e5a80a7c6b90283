/*
 * Lends out objects of one template and takes them back: Prepare builds resting ones below the
 * home, Take hands out the last of them, and Recycle finds the pool again through the Pooled
 * component that was added at building.
 */
#include "engine/scene/ObjectPool.h"

namespace engine {
namespace {

// Tells where an object belongs.
struct Pooled : Component {
  Ref<ObjectPool> pool;
};

}  // namespace

void ObjectPool::Prepare(int count) {
  // Resting objects may have been destroyed from elsewhere; their empty references must not count.
  std::erase_if(resting, [](const Ref<Object>& object) { return !object; });
  while (static_cast<int>(resting.size()) < count) {
    Object* object = source.Build(home);
    if (!object) return;
    object->Add<Pooled>()->pool = this;
    object->SetActive(false);
    resting.push_back(object);
  }
}

Object* ObjectPool::Take(Object* parent) {
  Prepare(1);
  if (resting.empty()) return nullptr;
  Object* object = resting.back();
  resting.pop_back();
  object->SetParent(parent);
  object->SetActive(true);
  return object;
}

void ObjectPool::Recycle(Object* object) {
  if (!object) return;
  auto* pooled = object->Get<Pooled>();
  ObjectPool* pool = pooled ? pooled->pool.Get() : nullptr;
  if (!pool || !pool->home) return object->Destroy();
  // Recycled twice, an object would rest twice, and two later takers would share it.
  if (std::any_of(pool->resting.begin(), pool->resting.end(),
                  [&](const Ref<Object>& one) { return one.Get() == object; }))
    return;
  object->SetActive(false);
  object->SetParent(pool->home);
  pool->resting.push_back(object);
}

}  // namespace engine
