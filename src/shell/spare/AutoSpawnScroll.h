// No page uses it yet.
#pragma once
#include <deque>
#include <functional>
#include <vector>

#include "engine/base/Param.h"
#include "engine/scene/ObjectPool.h"
#include "engine/ui/ScrollView.h"

namespace shell {

// A row of an AutoSpawnScroll.
class IAutoSpawnItem {
 public:
  virtual ~IAutoSpawnItem() = default;
  virtual void Init(const Param& entry, const Param& parent) = 0;  // `parent` is the same value for all rows
  virtual void Deactivate() {}
};

// A list whose rows have different templates, chosen for each entry. It builds some rows at first, and more when the
// player comes near the end. If all rows look alike, use RecycledList.h, which needs only a few of them.
// "itemTemplates"; "itemsParent"; "initialAmount", "loadingAmount": how many rows are built at first, and then each
// time.
class AutoSpawnScroll : public Component {
 public:
  using Selector = std::function<size_t(const Param& entry)>;  // returns the number of a template

  void Init(Selector chooses, Param handedOn);
  void UpdateItemsList(std::vector<Param> entries);  // replaces all entries, and shows the list from the top
  // Longer than before: the rows stay, the rest comes by scrolling.
  void UpdateData(std::vector<Param> entries, bool hasNext);
  void ClearView();
  int AddedItems() const { return static_cast<int>(items.size()); }

  void OnStart() override;

 private:
  void OnScrolled(Vec2 place);
  void Add(int count);

  Ref<ScrollView> scroll = field("scroll");
  std::vector<Template> itemTemplates = field("itemTemplates");
  Ref<Object> itemsParent = field("itemsParent");
  int initialAmount = field("initialAmount", 20), loadingAmount = field("loadingAmount", 10);
  Selector selector;
  Param parentObject;
  std::vector<Param> itemsData;
  std::vector<Ref<Object>> items;
  std::deque<ObjectPool> pools;  // one a template
};

}  // namespace shell
