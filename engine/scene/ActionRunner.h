#pragma once

#include <vector>

#include "engine/scene/Action.h"

namespace engine {

class Node;

// Plays the actions of every node that entered. Used through Node.
class ActionRunner {
  public:
    void add(Node& node, const ActionPtr& action);
    void removeAll(Node& node);
    void pause(Node& node);
    void resume(Node& node);

    void update(float dt);

  private:
    void step(Node& node, float dt);

    std::vector<Node*> m_nodes;        // with actions; null where one left since the last frame
    const Node* m_stepping = nullptr;  // its list of actions keeps its places
};

}  // namespace engine
