#include "shell/lists/RecycledList.h"

namespace lobby {

// The sheet behind a list ends below its last row, and the lobby shows again.
class FindsSheet : public Component {
 public:
  void OnLateFrame() override {
    Object* rows = list->Host();
    float room = rows->Parent()->Size().y + rows->OffsetMax().y;
    float spare = std::max(0.0f, room - list->HeightOfContents());
    End(rows, spare);
    End(sheet, spare > 0 ? spare - edge : beyond);
  }

 private:
  // Turning the phone lays them out anew.
  static void End(Object* object, float bottom) {
    if (std::abs(object->OffsetMin().y - bottom) > 0.5f)
      object->SetOffsets({object->OffsetMin().x, bottom}, object->OffsetMax());
  }
  static constexpr float edge = 12, beyond = -80;  // that of the screen
  Ref<shell::RecycledList> list = field("list");
  Ref<Object> sheet = field("sheet");
};

namespace {
const Component::Known<FindsSheet> known;
}

}  // namespace lobby
