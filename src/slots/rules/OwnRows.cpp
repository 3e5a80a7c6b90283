#include "engine/base/Lists.h"
#include "engine/scene/Component.h"

namespace slots {
namespace {

// On a page of the rules, or its column: what a game has written there itself takes the place of the "usual" rows.
class OwnRows : public Component {
 public:
  void OnCreate() override {
    bool hasOwn = std::ranges::any_of(Host()->Children(), [this](Object* row) {
      return row->IsActive() && row->Name() != "Title" && !Contains(usual, row->Name());
    });
    for (const std::string& row : usual)
      if (hasOwn) Host()->Child(row)->SetActive(false);
  }

 private:
  std::vector<std::string> usual = field("usual");
};
const Component::Known<OwnRows> known;

}  // namespace
}  // namespace slots
