/*
 * Keeps a table of living owners, so that a handle can tell whether its owner still exists without
 * touching its memory. A handle matches only while its generation equals that of its slot.
 */
#include "engine/base/Ref.h"

#include <optional>
#include <vector>

namespace engine {
namespace {

struct Slot {
  Owner* owner = nullptr;
  uint32_t generation = 0;
};

struct Table {
  std::vector<Slot> slots{1};  // place 0 stays empty: a default Handle points there
  std::vector<uint32_t> free;
};

Table& Living() {
  static Table& table = *new Table;  // outlives every static owner
  return table;
}

// Set by Placing and used up by the first Owner built after it; owners built later, even within
// the same scope, reserve their own places.
thread_local std::optional<Handle> next;

}  // namespace

Owner* Handle::Get() const {
  const Slot& place = Living().slots[slot];
  return place.generation == generation ? place.owner : nullptr;
}

Handle Handle::Reserve() {
  Table& table = Living();
  if (table.free.empty()) {
    table.slots.push_back({nullptr, 1});
    return {static_cast<uint32_t>(table.slots.size() - 1), 1};
  }
  uint32_t slot = table.free.back();
  table.free.pop_back();
  return {slot, table.slots[slot].generation};
}

void Handle::Release(Handle place) {
  Table& table = Living();
  if (!place.slot || table.slots[place.slot].generation != place.generation) return;
  table.slots[place.slot].owner = nullptr;
  // Makes old handles stale before the slot is reused: after {5, 1} is released, the next user
  // gets {5, 2}.
  ++table.slots[place.slot].generation;
  table.free.push_back(place.slot);
}

Owner::Placing::Placing(Handle place) { next = place; }
Owner::Placing::~Placing() { next.reset(); }

Owner::Owner() : handle(next ? *next : Handle::Reserve()) {
  next.reset();
  Living().slots[handle.slot].owner = this;
}

Owner::~Owner() { Handle::Release(handle); }

// The destructor releases again later, which does nothing, as the generation has moved on.
void Owner::Retire() { Handle::Release(handle); }

}  // namespace engine
