// One question to a web service, answered by one JSON object. The answer comes on the main thread, in a later frame,
// whatever has become of whoever asked:
//
//   HttpUtility::Post(url, Form().Add("name", name), [](const std::string& error, Ref<JsonObject> reply) { … });
#pragma once
#include "Engine/Platform/WebRequest.h"

namespace HttpUtility {
// Either an error, or an object.
using ResultCallback = std::function<void(const std::string& error, Ref<JsonObject> reply)>;

void Post(const std::string& url, Form form, ResultCallback cb);
void Get(const std::string& url, ResultCallback cb);
}  // namespace HttpUtility
