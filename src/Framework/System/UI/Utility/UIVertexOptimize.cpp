/*
 * Drops repeated triangles from a mesh by using the raw bytes of their three corners as a key,
 * keeping the first of each in its place.
 */
#include "Framework/System/UI/Utility/UIVertexOptimize.h"

#include <SDL.h>

#include <unordered_set>

MEMBERS(UIVertexOptimize, MeshEffect)

// Equal are those whose corners are equal one by one, in their order.
void UIVertexOptimize::ModifyMesh(Mesh& mesh) {
  std::unordered_set<std::string> known;
  std::vector<int> kept;
  // An incomplete triple at the end is left out of the result.
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    std::string corners;
    for (size_t k = i; k < i + 3; ++k)
      corners.append(reinterpret_cast<const char*>(&mesh.corners[static_cast<size_t>(mesh.triangles[k])]),
                     sizeof(SDL_Vertex));
    if (known.insert(std::move(corners)).second)
      kept.insert(kept.end(), mesh.triangles.begin() + static_cast<ptrdiff_t>(i),
                  mesh.triangles.begin() + static_cast<ptrdiff_t>(i) + 3);
  }
  mesh.triangles = std::move(kept);
}
