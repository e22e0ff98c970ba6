/*
 * Holds a theme's room and its optional pay table, prepares both before the base scene, and
 * deletes them with the scene.
 */
#include "modules/in_game/special/SceneSpecialGame.h"

#include "modules/in_game/special/SpecialGameRoom.h"
#include "modules/in_game/special/SpecialPayTable.h"

SceneSpecialGame::SceneSpecialGame(SpecialGameRoom* room, SpecialPayTable* payTable)
    : m_room(room), m_payTable(payTable) {}

SceneSpecialGame::~SceneSpecialGame() {
    delete m_room;
    delete m_payTable.get();
}

bool SceneSpecialGame::initialize() {
    // A room that fails ends it here, before the base is initialized.
    if (!m_room->initialize()) return false;
    if (m_payTable) m_payTable->initialize();
    return SceneGame::initialize();
}

IWindow* SceneSpecialGame::createRoom() { return m_room; }
