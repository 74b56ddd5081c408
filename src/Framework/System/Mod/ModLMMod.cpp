/*
 * Talks to the service that shares mods and carries its answers over into ModSystem's list. Each
 * request goes through ensureLogin, which runs the rest once there is a token; that part fills a
 * BaseForm and sends it with Ask. Code 0 means success, and other codes go on to the caller's
 * callback. Addresses that come back in replies are checked with IsTrusted before a package or
 * picture is taken from them.
 */
#include "Framework/System/Mod/ModLMMod.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Common/HttpUtility.h"
#include "Framework/System/Mod/ModSystem.h"

namespace {
constexpr int kFailed = -1, kTokenEnded = 999;

// Names of files are no secret, but their folders are nobody's business.
void AddFile(Form& form, const char* field, const std::string& path) {
  form.AddFile(field, FileUtility::ReadBytes(path), FileUtility::GetFileName(path));
}

void Tell(const IModSDK::Done& done, int code) {
  if (done) done(code);
}
}  // namespace

void ModLMMod::setBaseUrl(const std::string& url) {
  // Slashes at the end are cut because the request paths begin with one and IsTrusted adds its
  // own. An empty address stays empty.
  baseUrl = url.empty() || FileUtility::IsUrl(url) ? url : "http://" + url;
  while (baseUrl.ends_with('/')) baseUrl.pop_back();
}

bool ModLMMod::IsTrusted(const std::string& url) {
  // The slash after baseUrl ends the host there, so a longer host name that merely begins alike
  // doesn't match. Without the test for empty, any path with a leading slash would pass.
  return url.starts_with("https://") || (!baseUrl.empty() && url.starts_with(baseUrl + "/"));
}

void ModLMMod::init(const ModConfig*) { appId = Common::AppId(); }

// Takes rid and token as they are now, so it has to be called inside the callback of ensureLogin
// and not before.
Form ModLMMod::BaseForm() const {
  Form form;
  form.Add("app_id", appId).Add("rid", rid).Add("token", token);
  return form;
}

// The reply, or none when nobody answered or what came is no such thing.
void ModLMMod::Ask(const char* path, Form form, Replied done) {
  HttpUtility::Post(baseUrl + path, std::move(form),
                    [self = Weak<ModLMMod>(this), done](const std::string&, Ref<JsonObject> reply) {
                      if (!self) return;
                      const int code = reply ? reply->Int("code") : kFailed;
                      // The failed request isn't repeated. An empty token makes the next
                      // ensureLogin log in again.
                      if (code == kTokenEnded) self->token.clear();
                      // An empty object in place of none lets the callbacks read fields without a
                      // test for null.
                      if (!reply) reply = Make<JsonObject>();
                      done(code, *reply);
                    });
}

void ModLMMod::ensureLogin(std::function<void()> then) {
  // With a token, then runs before this call returns; without one, only after the login's reply.
  // Callers can't count on either order.
  if (!token.empty()) return then();
  if (!loginProvider) return;
  loginProvider([self = Ref<ModLMMod>(this), then](const std::string& name, const std::string& pwd) {
    Form form;
    form.Add("app_id", self->appId).Add("name", name).Add("pwd", pwd);
    form.Add("device_id", Common::DeviceUid()).Add("pwd_en", 1);
    self->Ask("/auth/user/", std::move(form), [self, name, then](int code, JsonObject& reply) {
      if (code != 0) return;
      // Both have to be set before then runs, because it builds its form from them.
      self->token = reply.Text("token");
      self->rid = name;
      then();
    });
  });
}

void ModLMMod::query(int kind, int page, Listed done) {
  ensureLogin([=, self = Ref<ModLMMod>(this)] {
    Form form = self->BaseForm();
    form.Add("type", kind).Add("page", page);
    self->Ask("/mod/query/", std::move(form), [self, done](int code, JsonObject& reply) {
      // On failure the listener gets the code and no list, so it has to look at the code first.
      if (code != 0) return done(code, nullptr);
      auto list = Make<ModQueryList>();
      list->total = reply.Int("total");
      if (auto items = reply.Array("items"))
        for (const Value& value : *items) {
          auto from = value.To<JsonObject>();
          // Entries that aren't objects are skipped, so a page may hold fewer items than the
          // service sent.
          if (!from) continue;
          auto item = Make<QueryItem>();
          item->title = from->Text("title");
          item->desc = from->Text("desc");
          // An item whose picture address doesn't pass is still listed, only without the picture.
          if (std::string image = from->Text("image"); IsTrusted(image)) item->image = image;
          item->id = from->Get("id").ToULong();
          item->subs = from->Int("subs");
          item->owner = self;
          list->items.push_back(item);
        }
      done(0, list);
    });
  });
}

void ModLMMod::QueryItem::setSubs(int value) {
  subs = value;
  // Goes through a copy, since a listener may add or remove listeners while it is called.
  for (auto& listener : std::vector(onChanged)) listener();
}

void ModLMMod::subscribe(const Ref<QueryItem>& item, int subs, Done done) {
  ensureLogin([=, self = Ref<ModLMMod>(this)] {
    Form form = self->BaseForm();
    form.Add("id", std::to_string(item->id)).Add("subs", subs);
    self->Ask("/mod/subs/", std::move(form), [=](int code, JsonObject& reply) {
      if (code != 0) {
        for (auto& listener : std::vector(item->onChanged)) listener();  // whoever showed it done looks again
        return Tell(done, code);
      }
      // The item changes only after the service has agreed; until then subscribed() gives the old
      // state.
      item->setSubs(subs);
      auto& mods = *ModSystem::instance;
      const std::string url = reply.Text("mod");
      // Mods are matched by address, so unsubscribing removes the mod only if the reply names the
      // same url it was added with.
      const auto known = std::ranges::find_if(mods.mods, [&](auto& mod) { return mod->url == url; });
      if (subs == 0) {
        if (known != mods.mods.end()) mods.remove(Ref<Mod>(*known));
      } else if (IsTrusted(url)) {
        mods.add(url);
      } else if (!url.empty()) {
        Log::Warning("a mod from {0} is not fetched", {url});
      }
      Tell(done, 0);
    });
  });
}

void ModLMMod::sync(Done done) {
  ensureLogin([=, self = Ref<ModLMMod>(this)] {
    self->Ask("/mod/sync/", self->BaseForm(), [=](int code, JsonObject& reply) {
      auto items = reply.Array("items");
      if (code == 0 && !items) code = kFailed;  // a reply that names none must not empty the list
      if (code != 0) return Tell(done, code);
      auto& mods = *ModSystem::instance;
      // The service's list replaces the local one, which is why nothing is cleared before the
      // reply has been checked. An items array that is there but empty is valid and leaves no
      // mods.
      mods.clear();
      for (const Value& item : *items)
        if (const std::string url = item.ToStr(); IsTrusted(url)) mods.add(url);
      Tell(done, 0);
    });
  });
}

void ModLMMod::upload(const Ref<ModItem>& item, Done done) {
  ensureLogin([=, self = Ref<ModLMMod>(this)] {
    Form form = self->BaseForm();
    // An id of 0 marks an item that the service hasn't numbered yet, so none is sent.
    if (item->id != 0) form.Add("id", std::to_string(item->id));
    form.Add("title", item->title).Add("desc", item->desc);
    auto there = As<LMModItem>(item);
    if (there && !there->modUrl.empty()) {
      form.Add("mod", there->modUrl);
    } else if (!item->content.empty()) {
      auto packages = ModSystem::getDirMods(item->content);
      // Only the first package found in the folder is sent; with none, the form goes out without a
      // "mod" field.
      if (!packages.empty()) AddFile(form, "mod", packages[0]);
    }
    if (there && !there->imageUrl.empty())
      form.Add("image", there->imageUrl);
    else if (!item->image.empty() && FileUtility::FileExists(item->image))
      AddFile(form, "image", item->image);
    self->Ask("/mod/upload/", std::move(form), [=](int code, JsonObject& reply) {
      // The new id is kept in the item, so uploading the same item again sends it along.
      if (code == 0 && item->id == 0) item->id = reply.Get("id").ToULong();
      Tell(done, code);
    });
  });
}
