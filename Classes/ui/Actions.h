#pragma once

// All window actions, and who runs them.
#include "ui/ActionMgr.h"
#include "ui/actions/CallActions.h"
#include "ui/actions/GroupActions.h"
#include "ui/actions/WindowActions.h"
