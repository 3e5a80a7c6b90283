#pragma once
#include <glib-object.h>

#include <memory>

#include "engine/Layers.h"

namespace engine {

// Owns one reference to an object of GLib.
struct GlibUnref {
  void operator()(void* one) const { g_object_unref(one); }
};
template <class T> using GlibRef = std::unique_ptr<T, GlibUnref>;

}  // namespace engine
