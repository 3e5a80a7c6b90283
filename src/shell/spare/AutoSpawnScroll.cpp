/*
 * Builds the rows of a scrolling list step by step, taking each row from the pool of the template
 * that the selector picks. Init has to come first, because it makes the pools; UpdateItemsList
 * then builds the first rows and OnScrolled adds more through Add. Row i shows entry i, so the
 * number of rows is also the index of the next entry to build.
 */
#include "shell/spare/AutoSpawnScroll.h"

#include "engine/ui/Layout.h"

namespace shell {
namespace {
const Component::Known<AutoSpawnScroll> known;
}

void AutoSpawnScroll::OnStart() {
  if (scroll) scroll->Changed.Subscribe(this, &AutoSpawnScroll::OnScrolled);
}

void AutoSpawnScroll::Init(Selector chooses, Param handedOn) {
  // Rows go back while their pools still exist; the pools are dropped only afterwards.
  ClearView();
  selector = std::move(chooses);
  parentObject = std::move(handedOn);
  pools.clear();
  for (const Template& one : itemTemplates) pools.emplace_back(one, Host());
}

void AutoSpawnScroll::UpdateItemsList(std::vector<Param> entries) {
  ClearView();
  itemsData = std::move(entries);
  Add(initialAmount);
  if (scroll) scroll->SetNormalizedPosition({0, 1});
}

void AutoSpawnScroll::UpdateData(std::vector<Param> entries, bool hasNext) {
  int more = static_cast<int>(entries.size()) - static_cast<int>(itemsData.size());
  // Growing from 20 entries to 35 makes both amounts 15, so the next scroll step can build all
  // that was added. No row is built here.
  if (hasNext && more > 0) initialAmount = loadingAmount = more;
  itemsData = std::move(entries);
}

void AutoSpawnScroll::ClearView() {
  for (const auto& row : items) {
    if (!row) continue;
    // The item is told before its row goes back to the pool, and is found even on an inactive row.
    if (auto* item = row->GetBelow<IAutoSpawnItem>(Inactive::Include)) item->Deactivate();
    ObjectPool::Recycle(row);
  }
  items.clear();
}

void AutoSpawnScroll::Add(int count) {
  // Stops at the end of the data: with 25 entries, 20 rows and a count of 10, five rows are added.
  for (; count > 0 && items.size() < itemsData.size(); --count) {
    const Param& entry = itemsData[items.size()];
    size_t look = selector ? selector(entry) : 0;
    Object* row = look < pools.size() ? pools[look].Take(itemsParent) : nullptr;
    // A row is stored even when it is null, because a skipped one would shift every later row
    // against its entry.
    items.emplace_back(row);
    if (auto* item = row ? row->GetBelow<IAutoSpawnItem>(Inactive::Include) : nullptr) item->Init(entry, parentObject);
  }
  layout::Refresh(itemsParent);
}

// The more rows there are, the nearer to their end the next ones come.
void AutoSpawnScroll::OnScrolled(Vec2 place) {
  // The vertical place is 1 at the top and falls towards 0. With 100 entries and a step of 10, 20
  // rows load more below 0.5, but 50 rows only below 0.2.
  int next = std::min(static_cast<int>(itemsData.size() - items.size()), loadingAmount);
  if (next > 0 && !items.empty() && place.y < static_cast<float>(next) / static_cast<float>(items.size())) Add(next);
}

}  // namespace shell
