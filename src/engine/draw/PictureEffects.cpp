/*
 * Makes blurred, outlined and halved copies of pictures on the graphics side, each in an atlas
 * spot of its own. Find is the way in for ordinary pictures: it halves one that is drawn much
 * smaller, looks among the copies kept in the picture's data, and makes what isn't there. Every
 * copy is drawn by Fill, which runs one of two shaders over four corners. Fill leaves the
 * viewport, blending, program and vertex array changed, so whoever draws next has to set their
 * own.
 */
#include "engine/draw/PictureEffects.h"

namespace engine {
namespace {

// Vertices 0 to 3 become the corners (0,0), (1,0), (0,1) and (1,1), which as a strip cover the
// whole viewport without any vertex data. `place` holds the lower left place in the picture and
// the extent from there.
constexpr const char* vertexSource = R"(#version 300 es
uniform highp vec4 place;
out highp vec2 at;
void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
  at = place.xy + place.zw * corner;
})";

// Look takes places from 0 to 1 in the picture and maps them into its stretch of the texture. The
// clamp keeps neighbours on the same atlas page out. Beyond the edge, `endless` 1 repeats the edge
// pixel and 0 gives transparency.
constexpr const char* fragmentStart = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec4 source;
uniform vec2 stride;
uniform int samples;
uniform float endless;
in vec2 at;
out vec4 result;
vec4 Look(vec2 p) {
  vec2 inside = clamp(p, 0.0, 1.0);
  float there = inside == p ? 1.0 : endless;
  return texture(picture, source.xy + source.zw * inside) * there;
}
)";

// Weights fall off as (1 - t²)²: with one sample on each side t is 0.5, the weight 0.5625 and the
// total 2.125. Dividing by the total keeps the brightness. With no samples the loop is skipped and
// the picture is merely copied.
constexpr const char* softSource = R"(
void main() {
  vec4 sum = Look(at);
  float total = 1.0;
  for (int i = 1; i <= samples; i++) {
    float t = float(i) / float(samples + 1);
    float weight = (1.0 - t * t) * (1.0 - t * t);
    sum += (Look(at + stride * float(i)) + Look(at - stride * float(i))) * weight;
    total += 2.0 * weight;
  }
  result = sum / total;
})";

// Samples in circles: the strongest wins.
constexpr const char* outlineSource = R"(
void main() {
  float cover = Look(at).a;
  for (int ring = 1; ring <= samples; ring++)
    for (int i = 0; i < 24; i++) {
      float angle = float(i) * 0.2617994 + float(ring) * 0.13;
      cover = max(cover, Look(at + vec2(cos(angle), sin(angle)) * stride * float(ring)).a);
    }
  result = vec4(smoothstep(0.55, 0.85, cover));  // not around a soft shadow
})";

Vec2 SizeIn(const Atlas::Spot& spot) { return {static_cast<float>(spot.width), static_cast<float>(spot.height)}; }

// Drawn upright, unlike pixels that came from a file.
TextureRegion FlippedRegion(const Atlas::Spot& spot) {
  TextureRegion region = RegionOf(spot);
  // Fill puts the picture's lower edge at the spot's smaller y, so the two ends change places.
  std::swap(region.low.y, region.high.y);
  return region;
}

}  // namespace

PictureEffects& PictureEffects::Instance() {
  static PictureEffects* room = new PictureEffects();
  return *room;
}

PictureEffects::PictureEffects() {
  Device::Instance();
  auto make = [](const char* source) {
    Program program{MakeProgram(vertexSource, (std::string(fragmentStart) + source).c_str())};
    auto uniform = [&](const char* name) { return glGetUniformLocation(program.id, name); };
    program.place = uniform("place");
    program.source = uniform("source");
    // The names differ because step is a built-in function in GLSL.
    program.step = uniform("stride");
    program.samples = uniform("samples");
    program.endless = uniform("endless");
    return program;
  };
  soft = make(softSource);
  outline = make(outlineSource);
  // It holds no attributes, since the corners come from gl_VertexID, but a core profile draws
  // nothing without a bound array.
  glGenVertexArrays(1, &array);
}

void PictureEffects::Fill(const Atlas::Spot& spot, const TextureRegion& from, Vec2 low, Vec2 high,
                          const Recipe& recipe) {
  // The spot's border is filled too, with what lies just beyond the wanted stretch. For a spot 100
  // wide with a margin of 2, 0 to 1 becomes -0.02 to 1.02 over 104 pixels, so the picture itself
  // still falls on its 100.
  Vec2 margin = (high - low) / SizeIn(spot) * static_cast<float>(spot.margin);
  low -= margin;
  high += margin;
  int x = spot.x - spot.margin, y = spot.y - spot.margin, width = spot.width + 2 * spot.margin,
      height = spot.height + 2 * spot.margin;
  // Nothing may be drawn into the texture it is read from: then there is a stop on the way.
  std::unique_ptr<Texture> stop;
  if (spot.texture->id == from.texture) stop = std::make_unique<Texture>(width, height);
  GLuint buffer = MakeBuffer(stop ? *stop : *spot.texture);
  glViewport(stop ? 0 : x, stop ? 0 : y, width, height);
  // The result must replace what an earlier owner left in the spot, not mix with it.
  glDisable(GL_BLEND);
  const Program& program = recipe.around ? outline : soft;
  glUseProgram(program.id);
  glBindVertexArray(array);
  glBindTexture(GL_TEXTURE_2D, from.texture);
  glUniform4f(program.place, low.x, low.y, high.x - low.x, high.y - low.y);
  glUniform4f(program.source, from.low.x, from.low.y, from.high.x - from.low.x, from.high.y - from.low.y);
  glUniform2f(program.step, recipe.step.x, recipe.step.y);
  glUniform1i(program.samples, recipe.samples);
  glUniform1f(program.endless, recipe.endless);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  if (stop) {
    glBindTexture(GL_TEXTURE_2D, spot.texture->id);
    // This copies from the buffer that was just drawn into, so it has to come before the buffer is
    // deleted.
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, x, y, 0, 0, width, height);
  }
  glDeleteFramebuffers(1, &buffer);
}

// Blurs across into a middle texture and then upwards into the spot, so the samples of both
// directions add up instead of multiplying. For 100 pixels and a radius of 12 the margin is 0.12,
// the whole 124 pixels, and a quarter of that, 31, is what is stored.
Variant PictureEffects::Blurred(const TextureRegion& from, Vec2 pixels, Vec2 radius, bool endless) {
  // What is soft along one side needs fewer pixels there.
  auto fewer = [](float r) { return std::max(1.0f, std::min(8.0f, std::floor(r / 3))); };
  Vec2 margin = endless ? Vec2{} : radius / pixels, whole = pixels * (margin * 2 + Vec2{1, 1});
  int width = std::max(1, static_cast<int>(whole.x / fewer(radius.x))),
      height = std::max(1, static_cast<int>(whole.y / fewer(radius.y)));
  auto recipe = [&](float r, Vec2 way) {
    // A radius of 12 gives 8 samples 1.5 pixels apart. From about 19 on the count stays at 12 and
    // the gaps widen. A radius of 0 gives none, and the max below avoids dividing by it.
    int count = std::min(12, static_cast<int>(std::ceil(r / 1.6f)));  // a sample between two pixels sees both
    return Recipe{way / pixels * (r / static_cast<float>(std::max(1, count))), count, false, endless};
  };
  Variant variant{Effect::Kind::Blur, radius, Atlas::Instance().Take(width, height), {}, margin};
  Atlas::Spot middle;  // blurred across, not yet up
  // Only the width is reduced yet: the second pass still needs the full height to blur from.
  middle.texture = std::make_shared<Texture>(width, static_cast<int>(pixels.y));
  middle.width = middle.texture->width;
  middle.height = middle.texture->height;
  Fill(middle, from, {-margin.x, 0}, {1 + margin.x, 1}, recipe(radius.x, {1, 0}));
  TextureRegion half{middle.texture->id, {0, 0}, {1, 1}};
  // The middle already contains the side margins, so only y reaches beyond 0 to 1 here.
  Fill(*variant.spot, half, {0, -margin.y}, {1, 1 + margin.y}, recipe(radius.y, {0, 1}));
  variant.region = FlippedRegion(*variant.spot);
  return variant;
}

Variant PictureEffects::Outlined(const TextureRegion& from, Vec2 pixels, float width) {
  // One pixel more than the width on each side leaves room for the outline's soft edge.
  Vec2 radius{width, width}, margin = (radius + Vec2{1, 1}) / pixels, whole = pixels + (radius + Vec2{1, 1}) * 2;
  Variant variant{Effect::Kind::Outline,
                  radius,
                  Atlas::Instance().Take(static_cast<int>(whole.x), static_cast<int>(whole.y)),
                  {},
                  margin};
  // A width of 8 gives 3 rings, at about 2.7, 5.3 and 8 pixels. Above 18 there are still 6,
  // farther apart.
  int rings = std::clamp(static_cast<int>(std::ceil(width / 3)), 1, 6);
  Fill(*variant.spot, from, -margin, margin + Vec2{1, 1}, {radius / pixels / static_cast<float>(rings), rings, true});
  variant.region = FlippedRegion(*variant.spot);
  return variant;
}

Variant PictureEffects::Halved(const TextureRegion& from, Vec2 pixels) {
  int width = std::max(1, static_cast<int>(pixels.x / 2)), height = std::max(1, static_cast<int>(pixels.y / 2));
  Variant variant{Effect::Kind::Plain, {}, Atlas::Instance().Take(width, height), {}, {}};
  // No samples means a plain copy at the smaller size; `endless` lets the spot's border repeat the
  // edge instead of fading.
  Fill(*variant.spot, from, {}, {1, 1}, {{}, 0, false, true});
  variant.region = FlippedRegion(*variant.spot);
  return variant;
}

// The screen may change in every frame, so only a picture of a quarter of its size is blurred.
Variant PictureEffects::BlurredScreen(const TextureRegion& screen, Vec2 pixels, Vec2 radius) {
  // Size and radius shrink together, so the blur looks as wide: 1280 pixels with a radius of 24
  // become 320 with 6. Both steps must live until Blurred has drawn, as they hold the spots it
  // reads from.
  Variant half = Halved(screen, pixels), quarter = Halved(half.region, pixels / 2);
  return Blurred(quarter.region, pixels / 4, radius / 4, true);
}

// The returned reference holds only until the next call: `itself` is overwritten then, and adding
// or erasing a variant can move the others.
const Variant& PictureEffects::Find(Picture::Data& data, Effect::Kind kind, Vec2 radius, Vec2 pixels, size_t& room) {
  static Variant itself;  // the picture as it is
  itself = {Effect::Kind::Plain, {}, nullptr, data.region, {}};
  // It also keeps the division by `pixels` further down from zero.
  if (pixels.x < 0.01f || pixels.y < 0.01f) return itself;  // it covers nothing, as a card does that turns
  auto known = [&](Effect::Kind wanted, Vec2 by) {
    return std::find_if(data.variants.begin(), data.variants.end(),
                        [&](const Variant& v) { return v.kind == wanted && v.radius == by; });
  };
  auto keep = [&](Variant variant, Vec2 by) -> const Variant& {
    // From here on the radius is the key to find it by, no longer a length in pixels.
    variant.radius = by;
    // The room is unsigned, so no more is taken than is left.
    room -= std::min(room, roomOfFrame / 8);
    if (data.variants.size() >= 12) data.variants.erase(data.variants.begin());
    return data.variants.emplace_back(std::move(variant));
  };
  // Much smaller than it was drawn, a picture would flicker: half of it serves, or half of that.
  TextureRegion region = data.region;
  Vec2 size = data.pixels;
  float level = 0;
  // A picture of 512 pixels drawn at 100 is halved to 256 and then 128, where 100/128 is above
  // 0.45. The larger ratio decides, so a picture squeezed along one side only stays as it is.
  for (; std::max(pixels.x / size.x, pixels.y / size.y) < 0.45f && std::min(size.x, size.y) >= 16; size = size / 2) {
    auto half = known(Effect::Kind::Plain, {++level, 0});
    region = half != data.variants.end() ? half->region : keep(Halved(region, size), {level, 0}).region;
  }
  if (kind == Effect::Kind::Plain && !level) return itself;  // too narrow to be halved
  // The loop has just found or added this level, so the search can't come back empty.
  if (kind == Effect::Kind::Plain) return *known(kind, {level, 0});

  // A few steps are enough for the eye, and keep the number of pictures small while a radius moves.
  auto step = [](float r) { return r < 0.5f ? 0 : std::exp2(std::round(std::log2(r) * 2) / 2); };
  // The radius goes from screen pixels to pixels of the halved picture. Blurs snap to half powers
  // of two, so 5 and 6 both become about 5.66; outlines snap to half pixels.
  Vec2 reach = radius * size / pixels,
       by{kind == Effect::Kind::Blur ? step(reach.x) : std::round(reach.x * 2) / 2, step(reach.y)};
  // The level is part of the key, or the same radius on another half would be taken for this one:
  // 4 at level 1 is 4100, at level 2 it is 8196.
  Vec2 key = by + Vec2{level * 4096, 0};
  if (auto found = known(kind, key); found != data.variants.end()) return *found;
  return keep(kind == Effect::Kind::Blur ? Blurred(region, size, by) : Outlined(region, size, by.x), key);
}

}  // namespace engine
