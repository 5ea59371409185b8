// A run of a chain's links: the picture along them and, if it has a collider, the solid line that carries balls.
#pragma once
#include "engine/Physics.h"
#include "engine/Shape.h"

class ChainLine : public Component {
 public:
  void Follow(std::vector<Ref<Object>> links);  // from now on; at least two are seen
  const std::vector<Ref<Object>>& Links() const { return links; }
  int FindClosest(Vector2 place) const;  // the link's number; 0 if there is none

  void SetLook(const std::string& material);
  void Pass(Ref<Body> body);  // doesn't meet this one any more
  void PassAll();

 private:
  void OnLateUpdate() override;
  void OnContactBegin(const Contact& contact) override;
  void Draw();
  std::vector<Ref<Object>> links;
  std::vector<Vector2> places, drawn;  // of the links: as they are, and as they were last drawn
};
