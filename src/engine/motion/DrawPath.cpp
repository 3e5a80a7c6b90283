/*
 * Draws a path as an object with a line and a dot on each point, by describing it in JSON and
 * building that as a template below the parent. World points become places local to the parent, so
 * the built object must sit at the parent's local origin. The switch kept here is asked by those
 * who draw.
 */
#include "engine/motion/DrawPath.h"

#include "engine/scene/Template.h"

namespace engine {
namespace {

constexpr int steps = 20;  // between two points
bool areShown = false;

Json ToJson(Vec2 place) { return Json::List({place.x, place.y}); }

}  // namespace

void SetPathsShown(bool on) { areShown = on; }
bool ArePathsShown() { return areShown; }

Object* DrawPath(Object* parent, const std::vector<Vec2>& worldPoints, PathKind kind) {
  Json line = Json::List(), dots = Json::List();
  const char* color = kind == PathKind::Linear ? "#FFEB04" : "#00FF00";
  for (Vec2 point : worldPoints)
    dots.Add(Json::Object(
        {{"rect", Json::Object({{"position", ToJson(parent->ToLocal(point))}, {"size", 10}})},
         {"components",
          Json::List({Json::Object({{"is", "Image"}, {"color", color}, {"radius", 5}, {"raycast", false}})})}}));
  // Three points give 60 pieces and 61 samples, and as many colours.
  const int count = static_cast<int>(worldPoints.size()) * steps;
  for (int i = 0; i <= count; ++i) {
    float part = static_cast<float>(i) / static_cast<float>(count);
    line.Add(ToJson(parent->ToLocal(PointOnPath(worldPoints, kind, part))));
  }
  Json colors = Json::List();
  for (int i = 0; i <= count; ++i) colors.Add(color);
  Json way = Json::Object({{"is", "Polyline"}, {"points", line}, {"colors", colors}, {"width", 3}});
  Json path = Json::Object({{"name", "Path"}, {"components", Json::List({way})}, {"children", dots}});
  Object* drawn = Template::FromJson(path, "DrawPath").Build(parent);
  if (drawn) drawn->SetLocalPosition({});
  return drawn;
}

}  // namespace engine
