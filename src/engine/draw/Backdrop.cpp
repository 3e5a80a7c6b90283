#include "engine/draw/PainterState.h"
namespace engine { PicturePtr Painter::Backdrop(float) { return {}; } }
