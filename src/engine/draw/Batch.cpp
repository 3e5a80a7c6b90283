/*
 * Collects triangles, cuts them to the clip rectangle and draws neighbours of the same look in one
 * call. `Start` and `Finish` enclose a shape, which lands in `now`; `Flush` or `EndScreen` passes
 * it to `Send`, which sets up a program through `Use` and `SetShading`. For the screen,
 * `EndScreen` compares `now` with `before`, the last frame, and redraws only what changed;
 * `PutBehind` compares with `behind` in the same way. Looks are stored only when they change, so
 * whoever clears `now` must also set `isNewLook`.
 */
#include "engine/draw/Batch.h"

namespace engine {
namespace {

// The tint stands before the place on the picture: the software renderer's fast path multiplies by what comes first.
constexpr const char* vertexSource = R"(
uniform vec4 view;
in vec2 place;
in vec2 on;
in vec4 color;
out vec4 tint;
out vec2 at;
#ifdef STENCIL
uniform vec4 stencilTurn;
uniform vec2 stencilMove;
out vec2 under;
#endif
void main() {
  gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
  tint = color;
  at = on;
#ifdef STENCIL
  under = stencilTurn.xy * place.x + stencilTurn.zw * place.y + stencilMove;
#endif
})";

// Colours are premultiplied everywhere. Additive drawing needs no shader: a colour without alpha only adds.
// Less than full precision is slower in software, where numbers then change their size at every step.
constexpr const char* fragmentStart = R"(
precision highp float;
precision highp sampler2D;
uniform sampler2D picture;
uniform sampler2D noises;
uniform float amount;
uniform vec4 glow;
uniform vec4 bounds;
uniform vec4 noise;
in vec4 tint;
in vec2 at;
out vec4 result;
#ifdef STENCIL
uniform sampler2D stencil;
uniform vec4 stencilSkin;
uniform bool inverted;
in vec2 under;
#endif
vec4 Shade(vec4 c) {
)";

// Outside the stencil's picture the cover is 0, whatever its edge pixels hold: nothing shows
// there, or everything if it is inverted.
constexpr const char* fragmentEnd = R"(
}
void main() {
  result = Shade(texture(picture, at) * tint);
#ifdef STENCIL
  vec2 inside = clamp(under, 0.0, 1.0);
  float cover = inside == under ? texture(stencil, stencilSkin.xy + stencilSkin.zw * inside).a : 0.0;
  result *= inverted ? 1.0 - cover : cover;
#endif
})";

// Each piece becomes the body of `Shade` in the fragment shader. The colour that comes in is
// premultiplied, so the glow is multiplied by its alpha before the two are mixed.
const char* ShadeOf(Effect::Kind kind) {
  switch (kind) {
    case Effect::Kind::Grey:
      return "return vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), amount), c.a);";
    case Effect::Kind::Highlight:
      return "return vec4(mix(c.rgb, glow.rgb * c.a, amount * glow.a), c.a);";
    // The threshold runs from -0.1 to 1.1 while `amount` goes from 0 to 1. Thus even noise of 0 is
    // fully seen at the start, and even noise of 1 is gone at the end, with the soft edges
    // included.
    case Effect::Kind::Dissolve:
      return R"(
  vec2 local = (at - bounds.xy) / bounds.zw;
  float left = texture(noises, noise.xy + noise.zw * local).r - (amount * 1.2 - 0.1);
  float edge = (1.0 - smoothstep(0.0, 0.1, left)) * glow.a;
  return vec4(mix(c.rgb, glow.rgb * c.a, edge), c.a) * smoothstep(-0.02, 0.02, left);)";
    default:
      return "return c;";
  }
}

}  // namespace

Batch::Batch() {
  Device::Instance();
  glGenVertexArrays(1, &array);
  glBindVertexArray(array);
  glGenBuffers(1, &cornerBuffer);
  glGenBuffers(1, &orderBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
  // The vertex array remembers this binding and the pointers below. `Send` therefore binds the
  // array and only refills the buffers; the corner buffer it must bind itself, as that binding
  // isn't part of the array.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, orderBuffer);
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  for (GLuint i : {0u, 1u, 2u}) glEnableVertexAttribArray(i);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, place)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, on)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
}

const Batch::Program& Batch::Use(const Look& wanted) {
  // Shared by all batches, and each program is built when it is first wanted.
  static std::array<Program, 2 * std::size(effectNames)> programs;  // each kind of shading, without and with a stencil
  Program& program = programs[static_cast<size_t>(wanted.shading.kind) * 2 + wanted.stencil.has_value()];
  if (!program.id) {
    std::string head = wanted.stencil ? "#version 300 es\n#define STENCIL\n" : "#version 300 es\n";
    program.id = MakeProgram((head + vertexSource).c_str(),
                             (head + fragmentStart + ShadeOf(wanted.shading.kind) + fragmentEnd).c_str());
    // A name that this variant doesn't use gives -1, and GL ignores values set there. So the same
    // list serves every variant.
    auto uniform = [&](const char* name) { return glGetUniformLocation(program.id, name); };
    program.view = uniform("view");
    program.amount = uniform("amount");
    program.color = uniform("glow");
    program.bounds = uniform("bounds");
    program.noise = uniform("noise");
    program.stencilSkin = uniform("stencilSkin");
    program.stencilTurn = uniform("stencilTurn");
    program.stencilMove = uniform("stencilMove");
    program.inverted = uniform("inverted");
    glUseProgram(program.id);
    // A program keeps these numbers, so once is enough. They must match the units that
    // `SetShading` binds; `picture` stays at unit 0, the default.
    glUniform1i(uniform("noises"), 1);
    glUniform1i(uniform("stencil"), 2);
  }
  glUseProgram(program.id);
  return program;
}

void Batch::SetStencil(const std::optional<Stencil>& stencil) {
  if (stencil == look.stencil) return;
  look.stencil = stencil;
  isNewLook = true;
}

// Premultiplies and packs with red in the lowest byte. Red at half alpha becomes 0x80000080;
// additive it is 0x00000080, which covers nothing of what lies beneath.
uint32_t Batch::Pack(Color color, bool additive) {
  float alpha = Clamp01(color.a) * 255;
  auto part = [&](float value) { return static_cast<uint32_t>(Clamp01(value) * alpha + 0.5f); };
  uint32_t packed = part(color.r) | part(color.g) << 8 | part(color.b) << 16;
  return additive ? packed : packed | static_cast<uint32_t>(alpha + 0.5f) << 24;
}

void Batch::Aim(GLuint buffer, Vec2 newOrigin, Vec2 newSize) {
  // What was collected so far belongs to the old target and must go there first.
  Flush();
  target = buffer;
  origin = newOrigin;
  size = newSize;
}

// A new look is only marked here. `Finish` stores it once a shape is really kept, so shapes that
// are clipped away add none.
void Batch::Start(GLuint texture, const Shading& shading) {
  if (texture != look.texture || !(shading == look.shading)) {
    look.texture = texture;
    look.shading = shading;
    isNewLook = true;
  }
  first = now.corners.size();
  firstOrder = now.order.size();
}

void Batch::Finish() {
  auto& [looks, shapes, corners, order] = now;
  if (first == corners.size()) return;
  Vec2 low = corners[first].place, high = low;
  for (size_t i = first + 1; i < corners.size(); i++) {
    Vec2 p = corners[i].place;
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  // Shapes that merely touch the clip's edge count as outside. One whose bounds don't add up to a
  // finite number is dropped as well.
  bool isOutside = low.x >= clip.Right() || low.y >= clip.Top() || high.x <= clip.Left() || high.y <= clip.Bottom() ||
                   !std::isfinite(low.x + low.y + high.x + high.y);
  bool isInside = low.x >= clip.Left() && low.y >= clip.Bottom() && high.x <= clip.Right() && high.y <= clip.Top();
  if (isOutside) order.resize(firstOrder);
  else if (!isInside) {
    // The triangles are copied away first, because `CutTriangle` appends its results to the same
    // list. The uncut corners stay in `corners`, where no triangle uses them any more.
    uncut.assign(order.begin() + static_cast<std::ptrdiff_t>(firstOrder), order.end());
    order.resize(firstOrder);
    for (size_t i = 0; i < uncut.size(); i += 3) CutTriangle(uncut[i], uncut[i + 1], uncut[i + 2]);
  }
  // Nothing is left of the shape, so its corners go too, and `isNewLook` stays set for the next
  // one.
  if (order.size() == firstOrder) return corners.resize(first);
  if (std::exchange(isNewLook, false)) looks.push_back(look);
  // Only where the triangles start is kept: they end where the next shape's begin. The last part
  // is the area that the shape can touch, by which `EndScreen` picks what to redraw.
  shapes.push_back({looks.size() - 1, first, firstOrder, Area{low, high - low}.Intersection(clip)});
}

void Batch::CutTriangle(uint32_t a, uint32_t b, uint32_t c) {
  auto& corners = now.corners;
  // Copies, since `corners` may move when it grows. Each side adds at most one corner to a convex
  // shape, so three become seven at most.
  std::array<Vertex, 8> shape{corners[a], corners[b], corners[c]}, next;
  size_t count = 3;
  // Side by side: what lies inside stays, and where an edge crosses a new corner is put.
  for (int side = 0; side < 4 && count; side++) {
    // How far a corner lies inside the current side; negative is outside.
    auto depth = [&](const Vertex& v) {
      switch (side) {
        case 0:
          return v.place.x - clip.Left();
        case 1:
          return clip.Right() - v.place.x;
        case 2:
          return v.place.y - clip.Bottom();
        default:
          return clip.Top() - v.place.y;
      }
    };
    size_t kept = 0;
    for (size_t i = 0; i < count; i++) {
      const Vertex &from = shape[i], &to = shape[(i + 1) % count];
      float here = depth(from), there = depth(to);
      if (here >= 0) next[kept++] = from;
      if ((here >= 0) == (there >= 0)) continue;
      // One end is inside and one outside, so the divisor is never 0. From x = -1 to x = 3 with
      // the left side at 0, t is -1 / -4 = 0.25, which is x = 0.
      float t = here / (here - there);
      uint32_t color = 0;
      // Byte by byte, so that no channel spills into its neighbour.
      for (int shift = 0; shift < 32; shift += 8) {
        float first = static_cast<float>(from.color >> shift & 255),
              second = static_cast<float>(to.color >> shift & 255);
        color |= static_cast<uint32_t>(Lerp(first, second, t) + 0.5f) << shift;
      }
      next[kept++] = {Lerp(from.place, to.place, t), Lerp(from.on, to.on, t), color};
    }
    shape = next;
    count = kept;
  }
  if (count < 3) return;
  uint32_t start = static_cast<uint32_t>(corners.size());
  corners.insert(corners.end(), shape.begin(), shape.begin() + static_cast<std::ptrdiff_t>(count));
  // A fan around the first corner: four corners give 0 1 2 and 0 2 3.
  for (uint32_t i = 2; i < count; i++) now.order.insert(now.order.end(), {start, start + i - 1, start + i});
}

// ---- over to the graphics side

void Batch::Send(const Triangles& what) {
  if (what.shapes.empty()) return;
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
  glEnable(GL_BLEND);
  glBindVertexArray(array);
  glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(what.corners.size() * sizeof(Vertex)), what.corners.data(),
               GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(what.order.size() * 4), what.order.data(),
               GL_STREAM_DRAW);
  // All shapes share one upload. Each round takes the longest run with the same look and draws it
  // in one call.
  for (size_t shape = 0, next = 0; shape < what.shapes.size(); shape = next) {
    while (next < what.shapes.size() && what.shapes[next].look == what.shapes[shape].look) ++next;
    const Look& wanted = what.LookOf(shape);
    const Program& program = Use(wanted);
    // Maps the origin to -1 and origin plus size to 1: with size 800 and origin 100, x = 500 lands
    // at 0.
    glUniform4f(program.view, 2 / size.x, 2 / size.y, -2 * origin.x / size.x - 1, -2 * origin.y / size.y - 1);
    SetShading(program, wanted);
    // Multiply gives source times target, plus the target where the source is transparent. Screen
    // gives source plus target times one minus source. The rest is the usual premultiplied
    // blending, where alpha 0 only adds.
    glBlendFunc(wanted.shading.kind == Effect::Kind::Multiply ? GL_DST_COLOR : GL_ONE,
                wanted.shading.kind == Effect::Kind::Screen ? GL_ONE_MINUS_SRC_COLOR : GL_ONE_MINUS_SRC_ALPHA);
    glBindTexture(GL_TEXTURE_2D, wanted.texture);
    size_t start = what.shapes[shape].order,
           end = next < what.shapes.size() ? what.shapes[next].order : what.order.size();
    // GL wants the start in bytes, four for each number.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - start), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(start * 4));
    calls++;
  }
}

void Batch::Fill(Color color) {
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Batch::Flush() {
  // A clear colour still waiting means that the screen hasn't been started: it is filled first,
  // even if there are no shapes. Muted, both colour and shapes are dropped.
  if (muted) clear.reset();
  else if (clear) Fill(*std::exchange(clear, {}));
  else if (now.shapes.empty()) return;
  if (!muted) {
    // Tells `EndScreen` that the screen no longer shows what `before` holds.
    if (target == Device::Instance().screenBuffer) ++Device::Instance().screenVersion;
    Send(now);
  }
  now.Clear();
  isNewLook = true;
}

// ---- the screen, where it changes

void Batch::BeginScreen(Color color) { clear = color; }

bool Batch::PutBehind(bool isDue) {
  behind.isOfThisFrame = true;
  // No value means that the two can't be compared and all must go over; an empty list means that
  // nothing changed.
  auto places = isDue && clear && clear == behind.clear ? ChangesBetween(behind.triangles, now, size) : std::nullopt;
  const bool isKnown = !isDue || (places && places->empty());
  if (!isKnown) {
    // Copied rather than moved, as `Flush` still has to draw it.
    behind.triangles = now;
    behind.clear = clear;
    Flush();
    // `Flush` has used up the colour; a new one lets the collecting go on, over black.
    clear = Color{0, 0, 0, 1};
  }
  now.Clear();
  isNewLook = true;
  return !isKnown;
}

void Batch::EndScreen() {
  // A frame that went by without `PutBehind` makes what it kept stale.
  if (!muted && !std::exchange(behind.isOfThisFrame, false)) behind = {};
  if (!clear || muted) return Flush();  // a Flush has drawn the screen already, or nothing is to be seen
  uint64_t& version = Device::Instance().screenVersion;
  std::optional<std::vector<Area>> places;
  // Another drawing to the screen has raised the version, or the background differs: then `places`
  // stays empty of a value and everything is drawn.
  if (version == before.version && clear == before.clear) places = ChangesBetween(before.triangles, now, size);
  // The new frame becomes the one to compare with next time; `now` gets the old one's memory and
  // is cleared at the end.
  std::swap(before.triangles, now);
  const Triangles& all = before.triangles;
  if (!places) {
    Fill(*clear);
    Send(all);
  } else if (!places->empty()) {
    // The scissor holds back the fill as well as the triangles. So shapes that reach beyond a
    // changed place can be drawn whole without blending twice outside it.
    glEnable(GL_SCISSOR_TEST);
    for (const Area& place : *places) {
      part.Clear();
      for (size_t i = 0; i < all.shapes.size(); ++i)
        if (all.shapes[i].reach.Overlaps(place)) part.Add(all, i);
      glScissor(static_cast<int>(place.min.x), static_cast<int>(place.min.y), static_cast<int>(place.size.x),
                static_cast<int>(place.size.y));
      Fill(*clear);
      Send(part);
    }
    glDisable(GL_SCISSOR_TEST);
  }
  // Raised first and then noted, so the next frame matches only if nobody has drawn to the screen
  // in between.
  before.version = ++version;
  before.clear = std::exchange(clear, {});
  Texture::written.clear();
  now.Clear();
  isNewLook = true;
}

void Batch::SetShading(const Program& program, const Look& wanted) {
  const auto& [texture, shading, stencil] = wanted;
  auto set = [](GLint uniform, const TextureRegion& region) {
    glUniform4f(uniform, region.low.x, region.low.y, region.high.x - region.low.x, region.high.y - region.low.y);
  };
  // Goes back to unit 0, because `Send` binds the picture there afterwards.
  auto bind = [](GLenum unit, GLuint bound) {
    glActiveTexture(unit);
    glBindTexture(GL_TEXTURE_2D, bound);
    glActiveTexture(GL_TEXTURE0);
  };
  if (shading.kind != Effect::Kind::Plain) {
    glUniform1f(program.amount, shading.amount);
    glUniform4f(program.color, shading.color.r, shading.color.g, shading.color.b, shading.color.a);
    set(program.bounds, shading.region);
    set(program.noise, shading.noise);
    bind(GL_TEXTURE1, shading.noise.texture);
  }
  if (!stencil) return;
  const Matrix& m = stencil->place;
  set(program.stencilSkin, stencil->region);
  // Takes a pixel place to the stencil's own 0 to 1 range: a and b go with x, c and d with y, as
  // the vertex shader multiplies them.
  glUniform4f(program.stencilTurn, m.a, m.b, m.c, m.d);
  glUniform2f(program.stencilMove, m.tx, m.ty);
  glUniform1i(program.inverted, stencil->inverted);
  bind(GL_TEXTURE2, stencil->region.texture);
}

}  // namespace engine
