#include "engine/base/Lists.h"
#include "engine/scene/Component.h"

namespace slots {
namespace {

// Add it to a page of the rules, or to its column. If the game has rows of its own there, the "usual" ones are removed.
class OwnRows : public Component {
 public:
  void OnCreate() override {
    bool hasOwn = std::ranges::any_of(Host()->Children(), [this](Object* row) {
      return row->IsActive() && row->Name() != "Title" && !Contains(usual, row->Name());
    });
    for (const std::string& row : usual)
      if (hasOwn) Host()->NeedChild(row)->SetActive(false);
  }

 private:
  std::vector<std::string> usual = field("usual");
};
const Component::Known<OwnRows> known;

}  // namespace
}  // namespace slots
