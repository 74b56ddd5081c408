// The game's objects and classes in a script's hands.
#include <js/Array.h>
#include <js/Conversions.h>

#include "Engine/Core/Log.h"
#include "Framework/System/Script/ScriptEngine.h"

namespace {
// What a handle stores: the game object, on which it holds one reference, and the ScriptClass it
// was made for, null when none fits. kSlots is their number.
enum Slot { kObject, kClass, kSlots };

// Runs when the collector frees a handle, and gives back the reference that HandleOf took. The
// slot may still be empty if the handle never got its object.
void ReleaseHeld(JS::GCContext*, JSObject* handle) {
  if (auto* object = JS::GetMaybePtrFromReservedSlot<Object>(handle, kObject)) object->Drop();
}
constexpr JSClassOps kHandleHooks = {nullptr, nullptr,     nullptr, nullptr, nullptr,
                                     nullptr, ReleaseHeld, nullptr, nullptr, nullptr};
// Foreground finalizing keeps ReleaseHeld on the script's thread. Drop may end a game object,
// which must not happen on a helper thread of the collector.
constexpr JSClass kHandle = {"GameObject", JSCLASS_HAS_RESERVED_SLOTS(kSlots) | JSCLASS_FOREGROUND_FINALIZE,
                             &kHandleHooks};

// Length of the chain of bases: 0 for null, 1 for a class without a base, 2 for one derived from
// it. ClassOf prefers the greater.
int Depth(const ScriptClass* list) { return list ? 1 + Depth(list->base) : 0; }
}  // namespace

// --- Objects

Object* ScriptEnv::Engine::ObjectOf(JSObject* handle) {
  // Comparing the class first makes this a test for any script object: the slots are read only on
  // our own handles, everything else gives null.
  return JS::GetClass(handle) == &kHandle ? JS::GetMaybePtrFromReservedSlot<Object>(handle, kObject) : nullptr;
}

// An object keeps one handle as long as scripts can reach it, so `===` compares game objects as
// expected and properties that a script puts on a handle are found again.
JSObject* ScriptEnv::Engine::HandleOf(Object* object) {
  if (auto known = handles_.find(object); known != handles_.end()) return known->second;
  Known* type = ClassOf(object);
  JS::RootedObject prototype(cx, type ? type->prototype.get() : nullptr);
  // Without a fitting class the handle has no members of ours, but it can still be stored and
  // passed back.
  JSObject* handle = type ? JS_NewObjectWithGivenProto(cx, &kHandle, prototype) : JS_NewObject(cx, &kHandle);
  if (!handle) Throw();
  object->Hold();
  JS::SetReservedSlot(handle, kObject, JS::PrivateValue(object));
  JS::SetReservedSlot(handle, kClass, JS::PrivateValue(const_cast<ScriptClass*>(type ? type->list : nullptr)));
  handles_[object] = handle;
  return handle;
}

// The collector calls this with handles that may have moved or died. Entries in handles_ don't
// keep their handle alive, so each is either updated to the new address or erased; one left as it
// was would dangle.
void ScriptEnv::Engine::SweepHandles(JSTracer* trc, JS::Compartment*, void* self) {
  auto& handles = static_cast<Engine*>(self)->handles_;
  for (auto at = handles.begin(); at != handles.end();)
    at = JS_UpdateWeakPointerAfterGC(trc, &at->second) ? std::next(at) : handles.erase(at);
  // Buffers are held as weakly. Once one has died its bytes leave the sum in HasRoom: with 100 MiB
  // held and 40 wanted the limit of 128 is passed, until a collection frees at least 12.
  std::erase_if(static_cast<Engine*>(self)->buffers_,
                [trc](Bytes& bytes) { return !JS_UpdateWeakPointerAfterGC(trc, &bytes.buffer); });
}

// The most special list that fits.
ScriptEnv::Engine::Known* ScriptEnv::Engine::ClassOf(Object* object) {
  // The answer is kept for each C++ type, also when it is null, so the first object of a type
  // decides for all later ones. `fits` must therefore depend on the type alone, and classes_ must
  // not move its entries afterwards.
  auto [at, isNew] = classOf_.try_emplace(typeid(*object));
  if (isNew)
    for (Known& one : classes_)
      if (one.list->fits && one.list->fits(object) && (!at->second || Depth(one.list) > Depth(at->second->list)))
        at->second = &one;
  return at->second;
}

ScriptEnv::Engine::Known* ScriptEnv::Engine::Find(const ScriptClass* list) {
  for (Known& one : classes_)
    if (one.list == list) return &one;
  return nullptr;
}

// --- Classes

void ScriptEnv::Engine::DefineClasses() {
  // All lists are entered before the first is defined, because DefineClass looks up bases with
  // Find and keeps references into classes_.
  for (auto& list : ScriptClass::All()) classes_.push_back({list.get(), {}});
  for (Known& one : classes_) DefineClass(one);
}

void ScriptEnv::Engine::DefineClass(Known& known) {
  // Already done when a derived class came earlier in the list and defined its base through the
  // call below.
  if (known.prototype.initialized()) return;
  JS::RootedObject above(cx);
  if (Known* base = known.list->base ? Find(known.list->base) : nullptr) {
    DefineClass(*base);
    above = base->prototype;
  }
  JS::RootedObject prototype(cx, above ? JS_NewObjectWithGivenProto(cx, nullptr, above) : JS_NewPlainObject(cx));
  known.prototype.init(cx, prototype);

  // Stands in when a list has no member with an empty name, which is the constructor. It has no
  // forms, so `new` ends in RunMember's "scripts can't make one of these". Static, because the
  // function keeps a pointer to it.
  static const ScriptClass::Member none{"", ScriptClass::Call, true, nullptr, {}};
  const ScriptClass::Member* maker = &none;
  for (auto& member : known.list->members)
    if (member->name.empty()) maker = member.get();
  JS::RootedObject type(cx, MemberFunction(*maker));
  if (!JS_LinkConstructorAndPrototype(cx, type, prototype)) Throw();
  for (auto& member : known.list->members) {
    if (member->name.empty()) continue;
    DefineMember(member->ofClass ? type : prototype, *member);
    // A list without `fits` never matches an object in ClassOf. Its members are also put on the
    // global object, so scripts can use them without the class's name.
    if (!known.list->fits) DefineMember(global, *member);
  }

  // "Larkmoor.Mod" is the class "Mod" of the object "Larkmoor".
  JS::RootedObject on(cx, global);
  // All parts but the last are walked, and made where they are missing, so classes with the same
  // first part share one object. A name without a dot skips the loop and lands on the global
  // object.
  std::vector<std::string> names = Split(known.list->name, ".");
  for (size_t i = 0; i + 1 < names.size(); ++i) {
    JS::RootedValue next(cx);
    if (!JS_GetProperty(cx, on, names[i].c_str(), &next)) Throw();
    if (!next.isObject()) {
      next = JS::ObjectValue(*JS_NewPlainObject(cx));
      if (!JS_DefineProperty(cx, on, names[i].c_str(), next, JSPROP_ENUMERATE)) Throw();
    }
    on = &next.toObject();
  }
  JS::RootedValue value(cx, JS::ObjectValue(*type));
  if (!JS_DefineProperty(cx, on, names.back().c_str(), value, JSPROP_ENUMERATE)) Throw();
}

// All members share the native CallMember; the pointer in slot 0 tells it which one is meant, so
// the member has to outlive the function. Only a nameless member gets the constructor flag, and
// `new` on any other throws.
JSObject* ScriptEnv::Engine::MemberFunction(const ScriptClass::Member& member) {
  const unsigned flags = member.name.empty() ? JSFUN_CONSTRUCTOR : 0;
  JSFunction* function = js::NewFunctionWithReserved(cx, &CallMember, 0, flags, member.name.c_str());
  if (!function) Throw();
  JSObject* object = JS_GetFunctionObject(function);
  js::SetFunctionNativeReserved(object, 0, JS::PrivateValue(const_cast<ScriptClass::Member*>(&member)));
  return object;
}

void ScriptEnv::Engine::DefineMember(JS::HandleObject on, const ScriptClass::Member& member) {
  const char* name = member.name.c_str();
  JS::RootedObject function(cx, MemberFunction(member)), getter(cx), setter(cx);
  if (member.kind == ScriptClass::Call) {
    JS::RootedValue value(cx, JS::ObjectValue(*function));
    if (!JS_DefineProperty(cx, on, name, value, JSPROP_ENUMERATE)) Throw();
    return;
  }
  // A getter and a setter of one name are two members that arrive one after the other. The second
  // reads the half already defined and writes both back; otherwise it would wipe out the first.
  JS::Rooted<mozilla::Maybe<JS::PropertyDescriptor>> known(cx);
  if (!JS_GetOwnPropertyDescriptor(cx, on, name, &known)) Throw();
  if (known.isSome()) getter = known->getter(), setter = known->setter();
  (member.kind == ScriptClass::Get ? getter : setter) = function;
  if (!JS_DefineProperty(cx, on, name, getter, setter, JSPROP_ENUMERATE)) Throw();
}

// --- Calls

bool ScriptEnv::Engine::Fits(const ScriptForm& form, const JS::CallArgs& call) const {
  // With `rest` only the number counts: for two entries in `takes`, two or more arguments pass.
  // Without it, three entries and one default let two or three pass.
  if (form.rest) return call.length() + 1 > form.takes.size();
  if (call.length() > form.takes.size() || call.length() + form.defaults.size() < form.takes.size()) return false;
  // Nothing is converted to make it fit: "5" is no Number. An explicit undefined counts as an
  // argument and passes only as Anything; it doesn't call up the default.
  for (unsigned i = 0; i < call.length(); ++i) {
    const JS::Value value = call[i];
    bool fits = true;
    switch (form.takes[i]) {
      case ScriptForm::Anything: break;
      case ScriptForm::Number: fits = value.isNumber(); break;
      case ScriptForm::Text: fits = value.isString(); break;
      case ScriptForm::Flag: fits = value.isBoolean(); break;
      case ScriptForm::Id: fits = value.isString() || value.isNumber(); break;
      case ScriptForm::Function:
        fits = value.isNull() || (value.isObject() && JS::IsCallable(&value.toObject()));
        break;
      case ScriptForm::Held: fits = value.isNull() || (value.isObject() && ObjectOf(&value.toObject())); break;
      case ScriptForm::List: {
        JS::RootedValue list(cx, value);
        fits = JS::IsArrayObject(cx, list, &fits) && fits;
        break;
      }
    }
    if (!fits) return false;
  }
  return true;
}

// The forms are tried in their order and the first that fits runs, so a narrow form has to stand
// before a wider one that would also take its arguments.
Value ScriptEnv::Engine::RunMember(const ScriptClass::Member& member, const JS::CallArgs& call) {
  Object* self = nullptr;
  if (!member.ofClass) {
    // Scripts can take a method off one object and call it on another, so `this` is checked
    // against the member's owner before form.run gets it as an object of that class.
    JSObject* handle = call.thisv().isObject() ? &call.thisv().toObject() : nullptr;
    self = handle ? ObjectOf(handle) : nullptr;
    auto* list = self ? JS::GetMaybePtrFromReservedSlot<ScriptClass>(handle, kClass) : nullptr;
    if (!list || !list->Is(member.owner)) throw ScriptError(member.name + " belongs to a " + member.owner->name);
    // The handle's reference keeps the object in memory, but the game may have destroyed it
    // meanwhile.
    if (self->Destroyed()) throw ScriptError(member.name + " of something that is no more");
  }
  for (const ScriptForm& form : member.forms) {
    if (!Fits(form, call)) continue;
    // Argument lists are reused by depth: a member that calls a script which calls a member gets
    // the next one. The outer call still refers to its own list, so growing lists_ must not move
    // the entries.
    if (callDepth_ == lists_.size()) lists_.emplace_back();
    // Gives the list back on each way out, also when a conversion or the member throws. Clearing
    // it lets go of the values it held.
    struct Taken {
      explicit Taken(Engine& e) : engine(e), args(e.lists_[e.callDepth_++]) {}
      ~Taken() {
        args.clear();
        --engine.callDepth_;
      }
      Engine& engine;
      Args& args;
    } taken(*this);
    for (unsigned i = 0; i < call.length(); ++i) taken.args.push_back(FromScript(call[i]));
    // Fills up from the end of `defaults`. With four entries in `takes`, defaults {a, b} and two
    // arguments, the indexes are 2 - 2 = 0 and then 2 - 1 = 1; with three arguments only b is
    // added.
    for (size_t left = form.takes.size(); taken.args.size() < left;)
      taken.args.push_back(form.defaults[form.defaults.size() - (left - taken.args.size())]);
    return form.run(self, taken.args);
  }
  if (member.forms.empty()) throw ScriptError("scripts can't make one of these");
  throw ScriptError("invalid arguments to " + (member.name.empty() ? member.owner->name : member.name));
}

bool ScriptEnv::Engine::CallMember(JSContext* cx, unsigned count, JS::Value* vp) {
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  auto* member = static_cast<const ScriptClass::Member*>(js::GetFunctionNativeReserved(&call.callee(), 0).toPrivate());
  // C++ exceptions must not pass through the library's frames, so each becomes a script exception
  // here, of which only the message survives.
  try {
    Engine& engine = Of(cx);
    call.rval().set(engine.ToScript(engine.RunMember(*member, call)));
    return true;
  } catch (...) {
    JS_ReportErrorUTF8(cx, "%s", Log::MessageOf(std::current_exception()).c_str());
    return false;
  }
}

// The function stores its place in `natives`, the third getting 2, so entries must not be removed
// or reordered while scripts can still call them.
Value ScriptEnv::Engine::Native(std::function<Value(Args&)> run, const char* name) {
  natives.push_back(std::move(run));
  JS::RootedObject function(cx, JS_GetFunctionObject(js::NewFunctionWithReserved(cx, &CallNative, 0, 0, name)));
  js::SetFunctionNativeReserved(function, 0, JS::Int32Value(static_cast<int>(natives.size()) - 1));
  return Wrap(function);
}

bool ScriptEnv::Engine::CallNative(JSContext* cx, unsigned count, JS::Value* vp) {
  Engine& engine = Of(cx);
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  try {
    // No forms here: neither number nor types are checked, so each native has to cope with missing
    // arguments itself.
    Args args;
    for (unsigned i = 0; i < count; ++i) args.push_back(engine.FromScript(call[i]));
    call.rval().set(engine.ToScript(engine.natives[js::GetFunctionNativeReserved(&call.callee(), 0).toInt32()](args)));
    return true;
  } catch (...) {
    JS_ReportErrorUTF8(cx, "%s", Log::MessageOf(std::current_exception()).c_str());
    return false;
  }
}
