/*
 * Turns JSON into template objects and keeps each loaded file by its path, so that later loads
 * return the same root. A Reader works in passes: Build and Fill make the objects and components
 * and put the fields aside, then the file's own fields are written, then those set through offers,
 * and last BindByName fills references nobody mentioned with objects of the same name. A file that
 * uses another starts from a copy of its template. Mistakes are logged with file, object and
 * field, and reading goes on.
 */
#include "Engine/Scene/Templates.h"

#include <map>
#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/BoundEvent.h"

namespace {
struct Offer {
  std::string object, component, field;
};
struct LeftEmpty {  // a reference that a file leaves empty on purpose, also where it is used
  std::string object, field;
};
struct File {
  Ref<SceneObject> root;
  std::vector<LeftEmpty> leftEmpty;
  std::map<std::string, Offer, std::less<>> offers;
};
std::map<std::string, File>& Files() {
  static auto& files = *new std::map<std::string, File>;
  return files;
}
std::vector<Templates::AssetLoader>& Loaders() {
  static auto& loaders = *new std::vector<Templates::AssetLoader>;
  return loaders;
}

struct Anchors {
  std::string_view name;
  Vec2 min, max;
};
constexpr Anchors kAnchors[] = {{"center", {.5f, .5f}, {.5f, .5f}},  {"left", {0, .5f}, {0, .5f}},
                                {"right", {1, .5f}, {1, .5f}},       {"top", {.5f, 1}, {.5f, 1}},
                                {"bottom", {.5f, 0}, {.5f, 0}},      {"top-left", {0, 1}, {0, 1}},
                                {"top-right", {1, 1}, {1, 1}},       {"bottom-left", {0, 0}, {0, 0}},
                                {"bottom-right", {1, 0}, {1, 0}},    {"fill", {0, 0}, {1, 1}},
                                {"top-fill", {0, 1}, {1, 1}},        {"bottom-fill", {0, 0}, {1, 0}},
                                {"middle-fill", {0, .5f}, {1, .5f}}, {"left-fill", {0, 0}, {0, 1}},
                                {"right-fill", {1, 0}, {1, 1}},      {"center-fill", {.5f, 0}, {.5f, 1}}};

// Reads one file: first the objects and their components, then the fields, which may point at any object of the file.
class Reader {
 public:
  explicit Reader(std::string from) : from_(std::move(from)) {}

  File Read(const Value& json) {
    File file;
    auto node = json.To<JsonObject>();
    if (!node) return file;
    auto name = from_.substr(from_.rfind('/') + 1);
    file.root = Build(*node, name.substr(0, name.find('.')), nullptr);
    root_ = file.root.Get();
    if (!root_) return file;
    if (auto used = Files().find(node->Text("use")); used != Files().end())
      file.offers = used->second.offers;  // what it does not offer anew
    if (auto offers = node->Object("offers")) {
      for (auto [key, value] : offers->Each()) {
        // The text list:Grid.spacing is split into object list, component Grid and field spacing.
        // Without a colon the whole text is an object path; with one, a dot that is missing or
        // stands before it is an error.
        std::string text = value.ToStr();
        size_t colon = text.find(':'), dot = text.rfind('.');
        if (colon == text.npos)
          file.offers[key.Str()] = {text, "", ""};
        else if (dot == text.npos || dot < colon)
          Complain(*root_, "offers", key.Str() + " is not written as object:Component.field");
        else
          file.offers[key.Str()] = {text.substr(0, colon), text.substr(colon + 1, dot - colon - 1),
                                    text.substr(dot + 1)};
      }
    }
    // The order matters: fields may point at any object, so all must exist first; an offered value
    // comes later and wins over a plain one for the same field; BindByName runs last because it
    // passes over whatever set_ holds by then.
    for (auto& [component, fields] : fields_) SetFields(*component, *fields);
    for (auto& set : offered_) SetOffered(set);
    for (SceneObject* o : objects_)
      for (auto& c : o->Components()) BindByName(*c);
    for (auto& [c, field] : emptied_) {
      std::string path = c->Owner() == root_ ? "" : c->Owner()->Path().substr(root_->Path().size() + 1);
      file.leftEmpty.push_back({path, field});
    }
    return file;
  }

 private:
  struct Offered {
    SceneObject* object;
    Offer offer;
    Value value;
  };

  void Complain(const SceneObject& object, std::string_view field, std::string_view what) {
    Log::Error("{0}: {1}: {2}: {3}", {from_, object.Path(), field, what});
  }

  Ref<SceneObject> Build(const JsonObject& node, const std::string& name, SceneObject* parent) {
    const std::string use = node.Text("use");
    // A file still being read has no root yet and counts as missing. Loading may add files to the
    // map, but a std::map leaves its entries where they are, so the pointer holds.
    const File* used = !use.empty() && Templates::Load(use) ? &Files()[use] : nullptr;
    Ref<SceneObject> o = used ? used->root->CopyTemplate(parent) : SceneObject::NewTemplate(name, parent);
    o->name = node.Has("name") ? node.Text("name") : name;
    if (!used) {
      if (!use.empty()) Complain(*o, "use", "there is no template " + use);
      Fill(*o, node, {});
      return o;
    }
    for (auto& [object, field] : used->leftEmpty)
      if (SceneObject* at = object.empty() ? o.Get() : o->Child(object).Get())
        for (auto& c : at->Components()) set_.insert({c.Get(), field});
    for (auto& [key, offer] : used->offers)
      if (SceneObject* open = offer.component.empty() ? o->Child(offer.object).Get() : nullptr)
        offeredObjects_.push_back(open);
    Fill(*o, node, used->offers);
    return o;
  }

  void Fill(SceneObject& o, const JsonObject& node, const std::map<std::string, Offer, std::less<>>& offers) {
    objects_.push_back(&o);
    Place(o, node);
    static const std::set<std::string_view> known{"use",     "name",  "offers", "children", "anchors", "at",  "size",
                                                  "margins", "pivot", "scale",  "rotation", "active",  "tag", "note"};
    for (auto [key, value] : node.Each()) {
      std::string_view k = key;
      if (known.contains(k)) continue;
      if (auto it = offers.find(k); it != offers.end()) {
        if (!it->second.component.empty()) {
          offered_.push_back({&o, it->second, value});
        } else if (SceneObject* inside = o.Child(it->second.object); inside && value.To<JsonObject>()) {
          Fill(*inside, *value.To<JsonObject>(), {});
        } else {
          Complain(o, k, "no object " + it->second.object + " to be filled with braces");
        }
        continue;
      }
      const Type* type = Type::Named(k);
      if (!type || !type->CanMake() || !type->Is(Type::Named("Component"))) {
        Complain(o, k, "neither a component nor anything that can be set here");
        continue;
      }
      Component* c = ComponentOf(o, *type);
      // Null makes the component and leaves its fields alone. Real fields wait in fields_, since
      // they may name objects further down in the file.
      if (auto fields = value.To<JsonObject>())
        fields_.emplace_back(c, fields);
      else if (!value.IsNull())
        Complain(o, k, "the fields of a component are an object");
    }
    if (auto children = node.Object("children")) FillChildren(o, *children);
  }

  void FillChildren(SceneObject& o, const JsonObject& children) {
    // A child with a use of its own is built new. Without it, a child of that name that is already
    // there, say from a used template, is changed in place, and otherwise a new one is made.
    for (auto [key, value] : children.Each()) {
      auto child = value.To<JsonObject>();
      if (!child) {
        Complain(o, key, "an object is written in braces");
      } else if (SceneObject* old = child->Has("use") ? nullptr : o.Child(key)) {
        Fill(*old, *child, {});
      } else {
        Build(*child, key.Str(), &o);
      }
    }
  }

  // The object's component of this class: new, or in the place of one of a base class.
  Component* ComponentOf(SceneObject& o, const Type& type) {
    // The wanted class must be, or derive from, the one present. So a base is replaced by a
    // derived one, while asking for a base next to a derived one adds a second component. If
    // several match, the last counts.
    Component* old = nullptr;
    for (auto& c : o.Components())
      if (type.Is(Type::Of(c.Get()))) old = c.Get();
    if (old && Type::Of(old) == &type) return old;
    auto made = As<Component>(type.New());
    if (!old) {
      o.Add(made);
      return made.Get();
    }
    o.Replace(old, made);
    // Marks belong to a component, so the new one needs those of the old, or BindByName could fill
    // fields that were meant to stay empty. Inserting into a std::set leaves the iterator valid.
    for (auto it = set_.lower_bound({old, ""}); it != set_.end() && it->first == old; ++it)
      set_.insert({made.Get(), it->second});
    return made.Get();
  }

  // The steps build on each other: anchors reset pivot and offsets, a new pivot shifts the
  // offsets, size grows around that pivot, at moves the result, and margins come last because they
  // overwrite the offsets of stretched axes.
  void Place(SceneObject& o, const JsonObject& node) {
    auto vector = [&](const Name& key, Vec2 otherwise) {
      Value v = node.Get(key);
      Vec2 to = otherwise;
      if (v.IsNumber()) return Vec2{v.ToFloat(), v.ToFloat()};
      if (!v.IsNull() && !Convert<Vec2>::To(v, to)) Complain(o, key.text, "two numbers are needed");
      return to;
    };
    o.tag = node.Has("tag") ? node.Text("tag") : o.tag;
    if (node.Has("active")) o.SetActive(node.Bool("active"));
    if (node.Has("scale")) o.SetScale(vector("scale", {1, 1}));
    if (node.Has("rotation")) o.SetRotation(node.Float("rotation"));
    if (node.Has("anchors")) SetAnchors(o, node.Text("anchors"));
    if (node.Has("pivot")) {
      // With offsets -50 to 50 and pivot 0.5, at is 0 and size 100; pivot 0 then gives offsets 0
      // to 100.
      Vec2 at = o.OffsetMin() + o.SizeDelta() * o.Pivot(),
           size = o.SizeDelta();  // the old pivot's place is the new one's
      o.SetPivot(vector("pivot", o.Pivot()));
      o.SetOffsets(at - size * o.Pivot(), at + size * (Vec2{1, 1} - o.Pivot()));
    }
    if (node.Has("size")) o.SetSizeDelta(vector("size", {}));
    if (node.Has("at")) {
      Vec2 by = vector("at", {}) - (o.OffsetMin() + o.SizeDelta() * o.Pivot());
      o.SetOffsets(o.OffsetMin() + by, o.OffsetMax() + by);
    }
    if (node.Has("margins")) SetMargins(o, node.Get("margins"));
  }

  // Moves the pivot to the middle of the anchors and puts it exactly there, keeping the size
  // except along a stretched side, where it becomes the parent's. A size of 200, 40 with top-fill
  // gets pivot 0.5, 1 and offsets 0, -40 to 0, 0: a strip 40 high along the upper edge.
  void SetAnchors(SceneObject& o, const std::string& name) {
    auto a = std::find_if(std::begin(kAnchors), std::end(kAnchors), [&](auto& x) { return x.name == name; });
    if (a == std::end(kAnchors)) return Complain(o, "anchors", name + " is no anchor");
    Vec2 size = o.SizeDelta();
    o.SetAnchors(a->min, a->max);
    o.SetPivot((a->min + a->max) * 0.5f);
    if (a->min.x != a->max.x) size.x = 0;
    if (a->min.y != a->max.y) size.y = 0;
    o.SetOffsets(size * o.Pivot() * -1, size * (Vec2{1, 1} - o.Pivot()));
  }

  void SetMargins(SceneObject& o, const Value& v) {
    Rect m;  // left, bottom, right, top
    if (v.IsNumber())
      m = {v.ToFloat(), v.ToFloat(), v.ToFloat(), v.ToFloat()};
    else if (!Convert<Rect>::To(v, m))
      Complain(o, "margins", "one number or four are needed: left, bottom, right, top");
    Vec2 low = o.OffsetMin(), high = o.OffsetMax();
    // Margins count inward, while the upper offset counts up and right from its anchor, hence the
    // minus: a margin of 10 gives offsets 10 and -10. An axis without stretch keeps what it had.
    if (o.AnchorMin().x != o.AnchorMax().x) low.x = m.x, high.x = -m.width;
    if (o.AnchorMin().y != o.AnchorMax().y) low.y = m.y, high.y = -m.height;
    o.SetOffsets(low, high);
  }

  void SetFields(Component& c, const JsonObject& fields) {
    for (auto [key, value] : fields.Each()) SetField(c, key, value);
  }

  void SetOffered(const Offered& set) {
    // A dot means the object that was given the value. Otherwise the path is tried from there
    // first, then the name at any depth. A component of a derived class suits as well, and the
    // first that suits gets the value.
    SceneObject* o = set.offer.object == "." ? set.object : set.object->Child(set.offer.object).Get();
    if (!o) o = set.object->Find(set.offer.object);
    if (o)
      for (auto& c : o->Components())
        if (Type::Of(c.Get()) && Type::Of(c.Get())->Is(Type::Named(set.offer.component)))
          return SetField(*c, set.offer.field, set.value);
    Complain(*set.object, set.offer.field, "offered, but not there: " + set.offer.object + ":" + set.offer.component);
  }

  void SetField(Component& c, std::string_view name, const Value& value) {
    const Member* m = FindMember(&c, name);
    // Marked before anything can fail, so a field the file mentions is not bound by name, even
    // when its value is null or refused.
    set_.insert({&c, std::string(name)});
    if (!m) return Complain(*c.Owner(), ClassName(typeid(c)) + "." + std::string(name), "no such field");
    // A null for a reference is noted so that files using this one leave it empty too.
    if (m->fits && value.IsNull()) emptied_.emplace_back(&c, name);
    Value v = *m->type == typeid(BoundEvent) ? Listeners(c, value) : m->fits ? References(c, *m, value) : value;
    if (m->IsField() ? !m->write(m->Where(&c), v) : !SetMember(&c, name, v))
      Complain(*c.Owner(), ClassName(typeid(c)) + "." + std::string(name), "cannot be " + value.ToStr());
  }

  // --- References

  // The nearest object of this name or path that suits: below `from` itself, then below its parent, and so on upward.
  // So each row of a window finds its own label.
  template <class Suits>
  SceneObject* Named(std::string_view path, SceneObject* from, Suits suits) {
    std::string_view first = path.substr(0, path.find('/'));
    // Looks up just the first part of the path in the list and follows the rest with Child: for
    // btn/name, each btn below the limit is tried until one has a name that suits.
    auto in = [&](const std::vector<SceneObject*>& objects, SceneObject* below) -> SceneObject* {
      for (SceneObject* o : objects) {
        if (o->name != first || !o->IsBelow(below)) continue;
        SceneObject* named = first.size() == path.size() ? o : o->Child(path.substr(first.size() + 1)).Get();
        if (named && suits(named)) return named;
      }
      return nullptr;
    };
    if (SceneObject* own = in(objects_, from)) return own;
    if (SceneObject* offered = in(offeredObjects_, from)) return offered;
    for (from = from->Parent(); from; from = from->Parent())
      if (SceneObject* other = in(objects_, from)) return other;
    return nullptr;
  }
  Object* Named(std::string_view path, const Component& c, const Member& m) {
    return Fitting(Named(path, c.Owner(), [&](SceneObject* o) { return Fitting(o, m); }), m);
  }

  static Object* Fitting(SceneObject* o, const Member& m) {
    if (!o) return nullptr;
    if (m.fits(o)) return o;
    for (auto& c : o->Components())
      if (m.fits(c.Get())) return c.Get();
    return nullptr;
  }

  // Text is tried as an object of the file, then as a template, then with the asset loaders in the
  // order they were added, so an object hides a template or asset of the same name. Lists are
  // turned item by item; other values pass unchanged.
  Value References(Component& c, const Member& m, const Value& value) {
    if (auto list = value.To<JsonArray>()) {
      auto out = Make<JsonArray>();
      for (const Value& item : *list) out->Add(References(c, m, item));
      return out;
    }
    if (!value.IsText()) return value;
    std::string path = value.ToStr();
    if (Object* found = Named(path, c, m)) return found;
    if (auto file = Templates::Exists(path) ? Templates::Load(path) : nullptr)
      if (Object* found = Fitting(file.Get(), m)) return found;
    for (auto& load : Loaders())
      if (auto asset = load(path, m.fits)) return asset;
    return value;  // the field refuses it, and that is the complaint
  }

  void BindByName(Component& c) {
    const Type* last = Type::Named("Component");
    for (const Type* t = Type::Of(&c); t && t != last; t = t->Base()) {
      for (const Member& m : t->OwnMembers()) {
        if (!m.IsField() || !m.fits || m.fixed || set_.contains({&c, std::string(m.name)})) continue;
        Value now = m.read(m.Where(&c));
        auto list = now.To<JsonArray>();
        if (list ? list->Size() > 0 : now.ToObject() != nullptr) continue;
        if (!list) {
          // An object of the right name below the owner that does not fit is an error; when there
          // is none at all, the field just stays empty.
          if (Object* found = Named(m.name, c, m))
            m.write(m.Where(&c), found);
          else if (c.Owner()->Find(m.name))
            Complain(*c.Owner(), ClassName(typeid(c)) + "." + std::string(m.name),
                     "the object of that name is no such thing");
          continue;
        }
        auto numbered = Make<JsonArray>();  // pages: pages0, pages1 ...
        // Counting stops at the first gap: with pages0, pages1 and pages3 the list gets two
        // entries.
        while (Object* found = Named(std::string(m.name) + std::to_string(numbered->Size()), c, m))
          numbered->Add(found);
        if (numbered->Size()) m.write(m.Where(&c), numbered);
      }
    }
  }

  // --- Listeners

  Value Listeners(Component& c, const Value& value) {
    auto out = Make<JsonArray>();
    if (value.IsNull()) return out;
    if (auto list = value.To<JsonArray>()) {
      for (const Value& item : *list) out->Add(Listener(c, item.ToStr()));
    } else {
      out->Add(Listener(c, value.ToStr()));
    }
    return out;
  }

  // Takes text like list.Select(3) apart into a component, a method name and an argument, here the
  // number 3. In the brackets, @btn means the object btn, nothing means no value, and text such as
  // 1.5 stays text.
  Value Listener(Component& c, std::string text) {
    Value argument;
    if (size_t open = text.find('('); open != text.npos && text.ends_with(')')) {
      std::string inside = text.substr(open + 1, text.size() - open - 2);
      if (inside.starts_with('@'))
        argument = Named(inside.substr(1), c.Owner(), [](SceneObject*) { return true; });
      else
        argument = inside.empty()                                           ? Value()
                   : inside.find_first_not_of("-0123456789") == inside.npos ? Value(Value(inside).ToLong())
                                                                            : Value(inside);
      text.resize(open);
    }
    size_t dot = text.rfind('.');
    std::string method = dot == text.npos ? text : text.substr(dot + 1);
    auto hears = [&](SceneObject* o) {
      return std::any_of(o->Components().begin(), o->Components().end(),
                         [&](auto& other) { return !!MethodOf(other.Get(), method); });
    };
    // Without an object, the search climbs from the component's own object through its parents
    // until one has the method. With one, that object alone counts, and Named passes over
    // namesakes that lack the method.
    SceneObject* from = dot == text.npos ? c.Owner() : Named(text.substr(0, dot), c.Owner(), hears);
    for (SceneObject* o = from; o; o = dot == text.npos ? o->Parent().Get() : nullptr)
      for (auto& other : o->Components())
        if (MethodOf(other.Get(), method)) return Make<JsonArray>(std::vector<Value>{other, method, argument});
    return Make<JsonArray>(std::vector<Value>{{}, method, argument});  // names nothing, which the field refuses
  }

  std::string from_;
  SceneObject* root_ = nullptr;
  std::vector<SceneObject*> objects_;         // what this file names
  std::vector<SceneObject*> offeredObjects_;  // what the used templates let it reach
  std::vector<std::pair<Component*, Ref<JsonObject>>> fields_;
  std::vector<Offered> offered_;
  std::set<std::pair<const Component*, std::string>> set_;
  std::vector<std::pair<Component*, std::string>> emptied_;
};
}  // namespace

bool Templates::Exists(const std::string& path) {
  return Files().contains(path) || !Assets::Find("Resources/" + path + ".json").empty();
}

Ref<SceneObject> Templates::Load(const std::string& path) {
  // A path that was read is answered from the map, even if it gave no root; a missing file is not
  // noted and is looked for again next time.
  if (auto it = Files().find(path); it != Files().end()) return it->second.root;
  std::string file = "Resources/" + path + ".json";
  auto text = Assets::Read(file);
  if (!text) {
    Log::Error("{0}: there is no such file", {file});
    return nullptr;
  }
  Files()[path] = {};  // one that uses itself finds nothing
  // Read into a local first: reading may load other files into the same map, and this entry has to
  // stay empty until it is finished.
  File read = Reader(file).Read(Json::Parse(*text, file));
  return (Files()[path] = std::move(read)).root;
}

// The result is not entered into the map, so Load cannot find it; the templates it uses are
// entered.
Ref<SceneObject> Templates::Parse(std::string_view json, const std::string& from) {
  return Reader(from).Read(Json::Parse(json, from)).root;
}

void Templates::Clear() { Files().clear(); }
void Templates::AddAssets(AssetLoader loader) { Loaders().push_back(std::move(loader)); }
