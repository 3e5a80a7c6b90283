#pragma once
#include <initializer_list>

namespace shell {

// What can lie over the page that he is on. A web page is his bank's, or the support's chat.
enum class Cover { Popup, WebPage, Menu, LoadingScreen, Page };
bool IsCoveredBy(std::initializer_list<Cover> covers);  // by one of these

}  // namespace shell
