/*
 * Lists prefabDir and prefabInitPreload as members once for each of three asset types: sounds,
 * sprites and scene objects.
 */
#include "Framework/System/Base/AssetBasedSystem.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Graphics/Texture.h"

MEMBERS(AssetBasedSystem<AudioClip>, SystemBase, prefabDir, prefabInitPreload)
MEMBERS(AssetBasedSystem<Sprite>, SystemBase, prefabDir, prefabInitPreload)
MEMBERS(AssetBasedSystem<SceneObject>, SystemBase, prefabDir, prefabInitPreload)
