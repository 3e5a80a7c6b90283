#include "shell/debug/DebugList.h"

#include <charconv>
#include <system_error>

#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace shell {

std::string WriteNumber(float number) { return Json(number).Text(); }

std::optional<float> ReadNumber(std::string_view text) {
  std::string plain = Replace(Trim(text), ",", ".");
  float number = 0;
  auto [end, error] = std::from_chars(plain.data(), plain.data() + plain.size(), number);
  if (error != std::errc() || end != plain.data() + plain.size() || !std::isfinite(number)) return {};
  return number;
}

void DebugList::Button(std::string label, std::function<void()> press, bool closes) {
  Add({"Button", std::move(label), {}, [press](const std::string&) { press(); }, {}, closes});
}

void DebugList::Switch(std::string label, std::function<bool()> read, std::function<void(bool)> write) {
  Add({"Switch", std::move(label), [read] { return read() ? "true" : "false"; },
       [write](const std::string& value) { write(value == "true"); }});
}

void DebugList::Field(std::string label, std::function<std::string()> read,
                      std::function<void(const std::string&)> write) {
  Add({"Field", std::move(label), std::move(read), std::move(write)});
}

void DebugList::Field(std::string label, std::string& text) {
  Field(std::move(label), [&text] { return text; }, [&text](const std::string& value) { text = value; });
}

void DebugList::Secret(std::string label, std::function<std::string()> read,
                       std::function<void(const std::string&)> write) {
  Add({"Secret", std::move(label), std::move(read), std::move(write)});
}

namespace {

// What isn't a number yet, such as "-", changes nothing.
std::function<void(const std::string&)> WhenNumber(std::function<void(float)> write) {
  return [write](const std::string& text) {
    if (auto number = ReadNumber(text)) write(*number);
  };
}

}  // namespace

void DebugList::Number(std::string label, std::function<float()> read, std::function<void(float)> write) {
  Add({"Number", std::move(label), [read] { return WriteNumber(read()); }, WhenNumber(std::move(write))});
}

void DebugList::Slider(std::string label, std::function<float()> read, std::function<void(float)> write) {
  Add({"Slider", std::move(label), [read] { return WriteNumber(read()); }, WhenNumber(std::move(write))});
}

void DebugList::Choice(std::string label, std::vector<std::string> choices, std::function<std::string()> read,
                       std::function<void(const std::string&)> write) {
  Add({"Choice", std::move(label), std::move(read), std::move(write), std::move(choices)});
}

}  // namespace shell
