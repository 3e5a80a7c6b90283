#include <map>

#include "engine/scene/Template.h"
#include "slots/reels/ReelBase.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {
namespace {

// Shows an effect around the chosen symbols while they are animated above the reels. It belongs to the "cellParts" of a
// game's "grid":
//   {"is": "SymbolAura", "auras": {"0": "games/emvarrow/WildFire"}}
class SymbolAura : public Component {
 public:
  void OnStart() override { isTwin = !GetInParents<ReelBase>(); }
  void OnFrame() override {
    if (!isTwin) return Component::OnFrame();  // the symbol on the reel itself has no such effect
    Ref cell = Get<SymbolContainer>();
    const int now = cell->Group()->GetAlpha() > 0 ? cell->SymbolId() : -1;
    if (now == std::exchange(shown, now)) return;
    if (aura) aura->Destroy();
    if (auto of = auras.find(now); of != auras.end()) {
      aura = of->second.Build(Host());
      aura->SetSiblingIndex(0);  // behind it
    }
  }

 private:
  std::map<int, Template> auras = field("auras");  // by their symbols
  Ref<Object> aura;
  bool isTwin = false;
  int shown = -1;
};

const Component::Known<SymbolAura> known;

}  // namespace
}  // namespace slots
