#include "engine/device/Display.h"
#include "shell/lists/RecycledList.h"

namespace lobby {

// While the screen stands, the sheet behind a list ends below its last row, and the lobby shows again.
class FindsSheet : public Component {
 public:
  void OnLateFrame() override {
    if (!Display::Shared().IsPortrait()) return void(given = -1);
    Object* rows = list->Host();
    float room = rows->Parent()->Size().y + rows->OffsetMax().y;
    float spare = std::max(0.0f, room - list->HeightOfContents());
    if (std::exchange(given, spare) == spare) return;
    rows->SetOffsets({rows->OffsetMin().x, spare}, rows->OffsetMax());
    sheet->SetOffsets({sheet->OffsetMin().x, spare > 0 ? spare - edge : beyond}, sheet->OffsetMax());
  }

 private:
  static constexpr float edge = 12, beyond = -80;  // that of the screen
  Ref<shell::RecycledList> list = field("list");
  Ref<Object> sheet = field("sheet");
  float given = -1;
};

namespace {
const Component::Known<FindsSheet> known;
}

}  // namespace lobby
