#include "engine/draw/Batch.h"

namespace engine {
namespace {

constexpr const char* vertexSource = R"(#version 300 es
uniform vec4 view;
in vec2 place;
in vec2 on;
in vec4 color;
out highp vec2 at;
out mediump vec4 tint;
void main() {
  gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
  at = on;
  tint = color;
})";

// Colours are premultiplied everywhere. Additive drawing needs no shader: a colour without alpha only adds.
constexpr const char* fragmentStart = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform sampler2D noises;
uniform float amount;
uniform vec4 glow;
uniform highp vec4 bounds;
uniform highp vec4 noise;
in highp vec2 at;
in vec4 tint;
out vec4 result;
void main() {
  vec4 c = texture(picture, at) * tint;
)";

const char* FragmentEnd(Effect::Kind kind) {
  switch (kind) {
    case Effect::Kind::Grey:
      return "result = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), amount), c.a); }";
    case Effect::Kind::Highlight:
      return "result = vec4(mix(c.rgb, glow.rgb * c.a, amount * glow.a), c.a); }";
    case Effect::Kind::Dissolve:
      return R"(
  highp vec2 local = (at - bounds.xy) / bounds.zw;
  float left = texture(noises, noise.xy + noise.zw * local).r - (amount * 1.2 - 0.1);
  float edge = (1.0 - smoothstep(0.0, 0.1, left)) * glow.a;
  result = vec4(mix(c.rgb, glow.rgb * c.a, edge), c.a) * smoothstep(-0.02, 0.02, left); })";
    default:
      return "result = c; }";
  }
}

}  // namespace

Batch::Batch() {
  Device::Get();
  glGenVertexArrays(1, &array);
  glBindVertexArray(array);
  glGenBuffers(1, &cornerBuffer);
  glGenBuffers(1, &orderBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, orderBuffer);
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  for (GLuint i : {0u, 1u, 2u}) glEnableVertexAttribArray(i);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, place)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, on)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
}

Batch::Program& Batch::Use(Effect::Kind kind) {
  Program& program = programs[static_cast<size_t>(kind)];
  if (!program.id) {
    program.id = MakeProgram(vertexSource, (std::string(fragmentStart) + FragmentEnd(kind)).c_str());
    program.view = glGetUniformLocation(program.id, "view");
    program.amount = glGetUniformLocation(program.id, "amount");
    program.color = glGetUniformLocation(program.id, "glow");
    program.bounds = glGetUniformLocation(program.id, "bounds");
    program.noise = glGetUniformLocation(program.id, "noise");
    glUseProgram(program.id);
    glUniform1i(glGetUniformLocation(program.id, "noises"), 1);
  }
  glUseProgram(program.id);
  return program;
}

uint32_t Batch::Pack(Color color, bool additive) {
  float alpha = Clamp01(color.a) * 255;
  auto part = [&](float value) { return static_cast<uint32_t>(Clamp01(value) * alpha + 0.5f); };
  uint32_t packed = part(color.r) | part(color.g) << 8 | part(color.b) << 16;
  return additive ? packed : packed | static_cast<uint32_t>(alpha + 0.5f) << 24;
}

void Batch::Aim(GLuint buffer, Vec2 newOrigin, Vec2 newSize) {
  Flush();
  target = buffer, origin = newOrigin, size = newSize;
}

void Batch::Start(GLuint newTexture, const Shading& newShading, Blend newBlend) {
  if (newTexture != texture || newBlend != blend || !(newShading == shading)) {
    Flush();
    texture = newTexture, shading = newShading, blend = newBlend;
  }
  first = corners.size();
  firstOrder = order.size();
}

void Batch::Finish() {
  if (first == corners.size()) return;
  Vec2 low = corners[first].place, high = low;
  for (size_t i = first + 1; i < corners.size(); i++) {
    Vec2 p = corners[i].place;
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  if (low.x >= clip.Left() && low.y >= clip.Bottom() && high.x <= clip.Right() && high.y <= clip.Top()) return;
  if (low.x >= clip.Right() || low.y >= clip.Top() || high.x <= clip.Left() || high.y <= clip.Bottom() || !std::isfinite(low.x + low.y + high.x + high.y)) {
    corners.resize(first);
    order.resize(firstOrder);
    return;
  }
  uncut.assign(order.begin() + static_cast<std::ptrdiff_t>(firstOrder), order.end());
  order.resize(firstOrder);
  for (size_t i = 0; i < uncut.size(); i += 3) CutTriangle(uncut[i], uncut[i + 1], uncut[i + 2]);
}

void Batch::CutTriangle(uint32_t a, uint32_t b, uint32_t c) {
  std::array<Vertex, 8> shape{corners[a], corners[b], corners[c]}, next;
  size_t count = 3;
  // Side by side: what lies inside stays, and where an edge crosses a new corner is put.
  for (int side = 0; side < 4 && count; side++) {
    auto depth = [&](const Vertex& v) {
      switch (side) {
        case 0: return v.place.x - clip.Left();
        case 1: return clip.Right() - v.place.x;
        case 2: return v.place.y - clip.Bottom();
        default: return clip.Top() - v.place.y;
      }
    };
    size_t kept = 0;
    for (size_t i = 0; i < count; i++) {
      const Vertex &from = shape[i], &to = shape[(i + 1) % count];
      float here = depth(from), there = depth(to);
      if (here >= 0) next[kept++] = from;
      if ((here >= 0) == (there >= 0)) continue;
      float t = here / (here - there);
      uint32_t color = 0;
      for (int shift = 0; shift < 32; shift += 8) {
        float first = static_cast<float>(from.color >> shift & 255), second = static_cast<float>(to.color >> shift & 255);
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
  for (uint32_t i = 2; i < count; i++) order.insert(order.end(), {start, start + i - 1, start + i});
}

void Batch::Flush() {
  if (!order.empty()) {
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
    glEnable(GL_BLEND);
    if (blend == Blend::Over) glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    else glBlendFunc(GL_ZERO, blend == Blend::Keep ? GL_SRC_ALPHA : GL_ONE_MINUS_SRC_ALPHA);
    Program& program = Use(shading.kind);
    glUniform4f(program.view, 2 / size.x, 2 / size.y, -2 * origin.x / size.x - 1, -2 * origin.y / size.y - 1);
    if (shading.kind != Effect::Kind::Plain) {
      glUniform1f(program.amount, shading.amount);
      glUniform4f(program.color, shading.color.r, shading.color.g, shading.color.b, shading.color.a);
      auto place = [](GLint uniform, const Skin& skin) {
        glUniform4f(uniform, skin.low.x, skin.low.y, skin.high.x - skin.low.x, skin.high.y - skin.low.y);
      };
      place(program.bounds, shading.skin);
      place(program.noise, shading.noise);
      glActiveTexture(GL_TEXTURE1);
      glBindTexture(GL_TEXTURE_2D, shading.noise.texture);
      glActiveTexture(GL_TEXTURE0);
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Vertex)), corners.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * 4), order.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(order.size()), GL_UNSIGNED_INT, nullptr);
    calls++;
  }
  corners.clear();
  order.clear();
}

}  // namespace engine
