// Draws each triangle of its object's graphics once, however often they hold it.
#pragma once
#include "Engine/UI/Canvas.h"

class UIVertexOptimize : public MeshEffect {
 public:
  void ModifyMesh(Mesh& mesh) override;
};
