/*
 * Sends a request and hands its outcome to the callback, as an error or as a JSON object. Post and
 * Get differ only in the request they make; Answer does the rest.
 */
#include "Framework/Common/HttpUtility.h"

#include "Framework/App/App.h"
#include "Framework/Common/Data/Serialization.h"

namespace {
void Answer(const Ref<WebRequest>& request, HttpUtility::ResultCallback cb) {
  request->Then(App::Instance(), [cb = std::move(cb)](Ref<WebRequest> done) {
    // Without a callback the request is still sent.
    if (!cb) return;
    if (!done->Error().empty()) return cb(done->Error(), nullptr);
    auto reply = Serialization::Received(done->Body(), done->Url());
    cb(reply ? "" : "the answer is no JSON object", reply);
  });
}
}  // namespace

void HttpUtility::Post(const std::string& url, Form form, ResultCallback cb) {
  Answer(WebRequest::Post(url, std::move(form)), std::move(cb));
}
void HttpUtility::Get(const std::string& url, ResultCallback cb) { Answer(WebRequest::Get(url), std::move(cb)); }
