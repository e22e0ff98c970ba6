#pragma once

#include <memory>

#include "engine/scene/Director.h"

// The game itself, made when the host starts the renderer.
std::unique_ptr<engine::Application> createApplication();
