#include <gtest/gtest.h>

#include "features/payments/history/PurchaseHistoryView.h"

using namespace features::payments;

// He reads on while the head of the list changes: nothing stands twice, in the wrong place, or after it is gone.
TEST(HistoryTest, TakesWhatHasChangedAtItsHead) {
  struct Case {
    std::vector<long long> held, newest;
    bool hasMore;
    std::vector<long long> shown;
  };
  auto entries = [](const std::vector<long long>& ids) {
    std::vector<PurchaseTransactionData> all(ids.size(), engine::Default<PurchaseTransactionData>());
    for (size_t i = 0; i < ids.size(); ++i) all[i].id = ids[i];
    return all;
  };
  for (const Case& one : {Case{{3, 2, 1}, {4, 3}, true, {4, 3, 2, 1}},
                          Case{{5, 4, 3, 2, 1}, {5, 3}, true, {5, 3, 2, 1}},  // 4 was called off
                          Case{{5, 4, 3}, {5, 3, 2}, true, {5, 3, 2}},        // and an older one moves up
                          Case{{1}, {}, false, {}}, Case{{1}, {}, true, {1}}}) {
    shell::PagedList<PurchaseTransactionData> list;
    list.entries = entries(one.held);
    TakeNewest(list, entries(one.newest), one.hasMore);
    std::vector<long long> shown;
    for (const auto& entry : list.entries) shown.push_back(entry.id);
    EXPECT_EQ(shown, one.shown);
  }
}
