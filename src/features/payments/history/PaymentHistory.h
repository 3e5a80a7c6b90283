#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"
#include "shell/lists/PagedList.h"

// What the histories of deposits and of withdrawals have in common.
namespace features::payments {

// Puts the newest entries at the head of a list while the player reads it; he stays where he is. `hasMore`: older
// entries follow, which aren't among these.
template <class T> void TakeNewest(PagedList<T>& list, std::vector<T> newest, bool hasMore) {
  if (newest.empty() && hasMore) return;
  auto last = hasMore ? std::ranges::find(list.entries, newest.back().id, &T::id) : list.entries.end();
  if (last != list.entries.end()) newest.insert(newest.end(), last + 1, list.entries.end());
  list.entries = std::move(newest);
  list.Refresh();
}

// How a row tells what became of a payment: by a word and a sign, both in the same colour.
struct StatusInfo {
  const char *term, *look, *sign;
  void Show(Text* word, Image* picture) const;
};

}  // namespace features::payments
