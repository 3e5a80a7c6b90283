#include "engine/draw/Triangles.h"

#include <cstring>

#include "engine/draw/Gl.h"

namespace engine {

std::span<const Triangles::Vertex> Triangles::CornersOf(size_t shape) const {
  size_t start = shapes[shape].corner, end = shape + 1 < shapes.size() ? shapes[shape + 1].corner : corners.size();
  return std::span(corners).subspan(start, end - start);
}

std::span<const uint32_t> Triangles::OrderOf(size_t shape) const {
  size_t start = shapes[shape].order, end = shape + 1 < shapes.size() ? shapes[shape + 1].order : order.size();
  return std::span(order).subspan(start, end - start);
}

void Triangles::Add(const Triangles& from, size_t shape) {
  if (looks.empty() || looks.back() != from.LookOf(shape)) looks.push_back(from.LookOf(shape));
  uint32_t start = static_cast<uint32_t>(corners.size()), startThere = static_cast<uint32_t>(from.shapes[shape].corner);
  shapes.push_back({looks.size() - 1, corners.size(), order.size(), from.shapes[shape].reach});
  auto its = from.CornersOf(shape);
  corners.insert(corners.end(), its.begin(), its.end());
  for (uint32_t corner : from.OrderOf(shape)) order.push_back(corner - startThere + start);
}

void Triangles::Clear() {
  looks.clear();
  shapes.clear();
  corners.clear();
  order.clear();
}

namespace {

float PixelsIn(const Area& area) { return area.size.x * area.size.y; }

Area Around(const Area& a, const Area& b) {
  Vec2 low{std::min(a.min.x, b.min.x), std::min(a.min.y, b.min.y)};
  return {low, Vec2{std::max(a.Right(), b.Right()), std::max(a.Top(), b.Top())} - low};
}

class Comparison {
 public:
  Comparison(const Triangles& before, const Triangles& now, Vec2 screen) : before(before), now(now), screen(screen) {}

  std::optional<std::vector<Area>> Find() {
    size_t old = 0, mine = 0;
    while (old < before.shapes.size() || mine < now.shapes.size()) {
      if (IsSame(old, mine)) {
        if (IsRewritten(mine)) Add(now.shapes[mine].reach);
        ++old;
        ++mine;
      } else {
        auto [gone, come] = Differing(old, mine);
        for (; gone > 0; --gone) Add(before.shapes[old++].reach);
        for (; come > 0; --come) Add(now.shapes[mine++].reach);
      }
      float changed = 0;
      for (const Area& place : places) changed += PixelsIn(place);
      if (changed > screen.x * screen.y / 2) return {};
    }
    return places;
  }

 private:
  bool IsSame(size_t old, size_t mine) const {
    if (old >= before.shapes.size() || mine >= now.shapes.size() || before.LookOf(old) != now.LookOf(mine))
      return false;
    auto a = before.CornersOf(old), b = now.CornersOf(mine);
    if (a.size() != b.size() || std::memcmp(a.data(), b.data(), a.size_bytes()) != 0) return false;
    uint32_t startA = static_cast<uint32_t>(before.shapes[old].corner),
             startB = static_cast<uint32_t>(now.shapes[mine].corner);
    return std::ranges::equal(before.OrderOf(old), now.OrderOf(mine),
                              [=](uint32_t x, uint32_t y) { return x - startA == y - startB; });
  }

  // How many shapes have gone and come until both go on alike.
  std::pair<size_t, size_t> Differing(size_t old, size_t mine) const {
    constexpr size_t far = 8;
    for (size_t both = 1; both <= far; ++both)
      for (size_t gone = 0; gone <= both; ++gone)
        if (IsSame(old + gone, mine + both - gone)) return {gone, both - gone};
    return {old < before.shapes.size(), mine < now.shapes.size()};
  }

  // The same triangles look different once their texture does.
  bool IsRewritten(size_t mine) const {
    if (Texture::written.empty()) return false;
    const auto& look = now.LookOf(mine);
    Vec2 low{1, 1}, high;
    for (const auto& corner : now.CornersOf(mine)) {
      low = {std::min(low.x, corner.on.x), std::min(low.y, corner.on.y)};
      high = {std::max(high.x, corner.on.x), std::max(high.y, corner.on.y)};
    }
    return std::ranges::any_of(Texture::written, [&](const Texture::Written& one) {
      if (!one.texture || one.texture == look.shading.noise.texture ||
          (look.stencil && one.texture == look.stencil->region.texture))
        return true;
      return one.texture == look.texture && one.part.Overlaps({low, high - low});
    });
  }

  void Add(Area area) {
    Vec2 low{std::floor(area.Left()) - 1, std::floor(area.Bottom()) - 1},
        high{std::ceil(area.Right()) + 1, std::ceil(area.Top()) + 1};
    area = Area{low, high - low}.Intersection({{}, screen});
    if (PixelsIn(area) <= 0) return;
    // Places that lie near one another are drawn as one.
    constexpr size_t most = 6;
    for (size_t i = 0; i < places.size();) {
      Area around = Around(places[i], area);
      bool isNear = places[i].Overlaps(area) || places.size() == most ||
                    PixelsIn(around) < 1.5f * (PixelsIn(places[i]) + PixelsIn(area));
      if (!isNear) {
        ++i;
        continue;
      }
      area = around;
      places.erase(places.begin() + static_cast<std::ptrdiff_t>(i));
      i = 0;  // it may reach others now
    }
    places.push_back(area);
  }

  const Triangles &before, &now;
  Vec2 screen;
  std::vector<Area> places;  // in whole pixels, apart from one another
};

}  // namespace

std::optional<std::vector<Area>> ChangesBetween(const Triangles& before, const Triangles& now, Vec2 screen) {
  return Comparison(before, now, screen).Find();
}

}  // namespace engine
