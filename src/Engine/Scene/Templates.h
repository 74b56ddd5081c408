// Templates: scenes, windows, pages and list items as JSON files below Resources/, made of objects with components.
//
//   {
//     "use": "Prefab/Window",                  begins as that template and changes what is named here
//     "size": [940, 600], "title": 2054,       its place; and what the used template offers to be set
//     "UIShop": { "tab": 1, "help": null },    a component with its fields
//     "children": {
//       "money": { "use": "Prefab/Label", "anchors": "top-right", "at": [-24, -16] },
//       "list": { "use": "Prefab/List", "anchors": "fill", "margins": [16, 60, 16, 70], "item": "Prefab/ShopItem" },
//       "btnOk": { "use": "Prefab/Button", "text": 3066, "tap": "OnBtnOk" }
//     }
//   }
//
// Place: "anchors" is center (usual), left, right, top, bottom, top-left ..., fill, or a side that is filled along
// itself: top-fill, bottom-fill, left-fill, right-fill, middle-fill (across), center-fill (upright). "at" is the place
// of the pivot from there, "size" the size of what is not filled, "margins" [left, bottom, right, top] or one number
// what is left free. The pivot is the anchor's own side unless "pivot" says otherwise. Also "scale", "rotation",
// "active", "tag".
//
// Fields: a reference that is not mentioned binds to the nearest object of the same name in the same file that fits
// (its own children first); null leaves it empty on purpose. Of a used template only the root can be reached, and from
// above it the objects that it offers. A text names an object ("list", "frame/list") or, with a slash, another file.
// Listeners are described in BoundEvent.h.
//
// A component of a derived class takes the place of the one that the used template has: "UIShop" that of "UIWindow".
//
// "offers" in a template gives short names to fields inside: { "text": "label:TextCtrl.textId" } ("." is its root), or
// to an object inside that the user fills: { "content": "viewport/content" }. They stay when a template uses this one.
#pragma once
#include <functional>
#include <string>

#include "Engine/Scene/SceneObject.h"

namespace Templates {
// None, and one error line, when the file is missing or malformed. A mistake inside costs the object or field it is in.
Ref<SceneObject> Load(const std::string& path);  // "Prefab/UIShop": Resources/Prefab/UIShop.json
bool Exists(const std::string& path);
Ref<SceneObject> Parse(std::string_view json, const std::string& from);
// Forgets what was loaded, for authors who change files while the program runs.
void Clear();

// How a text becomes something other than an object of the scene: a sprite, a font, a sound. `fits` tells what is
// wanted.
using AssetLoader = std::function<Ref<Object>(const std::string& path, bool (*fits)(Object*))>;
void AddAssets(AssetLoader loader);
}  // namespace Templates
