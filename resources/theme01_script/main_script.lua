-- Washed Ashore, a pick game (type 1). Each stage opens a crate, and its rate is added to the multiplier. A rate of 0 is
-- the crab, which ends the game.

local CRATES = 12

local game = HandlerMiniGame:getInstance()
local host = MiniGameMgr:getInstance()
local actions = ActionMgr:getInstance()
local sounds = SoundMgr:getInstance()
local root = host:getPanelMiniGame()

local function find(id, parent)
    return (assert((parent or root):findChildById(id), "the layout lacks " .. id))
end

-- Amounts are in hundredths of a coin.
local function formatCoins(amount)
    local digits = string.format("%.0f", math.floor(amount / 100))
    return (digits:reverse():gsub("(%d%d%d)", "%1,"):reverse():gsub("^,", ""))
end

-- One after the other: actions, seconds to wait, and functions to call.
local function play(steps)
    local sequence = ActionSequeue:new(0)
    for _, step in ipairs(steps) do
        if type(step) == "number" then
            sequence:addAction(ActionDelay:new(step, 0))
        elseif type(step) == "function" then
            sequence:addAction(ActionCallback:new(step, 0))
        else
            sequence:addAction(step)
        end
    end
    actions:runAction(sequence)
end

local crates = {}
local picked = nil  -- the crate whose answer is awaited
local isPickAllowed = false
local opened = 0
local shownWin = 0

local function prompt(text)
    find("m_LblPrompt"):setText(_T(text))
end

local function countWinUp()
    local win = game:getTotalRate() * game:getBet()
    local label = find("m_LblWin")
    find("m_LblRate"):setText("x" .. game:getTotalRate())
    play { ActionLerp:new(function(share) label:setText(formatCoins(shownWin + (win - shownWin) * share)) end, 0, 1, 0.5),
           function() shownWin = win end }
end

-- The handler has credited the win and holds it back; the coins release it as they land in the top bar.
local function leave()
    local held = HandlerRole:getInstance():getAddCoinsForDisplay()
    if held == 0 then
        game:requestLeaveMiniGame()
        return
    end
    local from = CoordinateUtil:uiPosition2ScenePosition(find("m_LblWin"):getScreenPositionCenter())
    local to = CoordinateUtil:uiPosition2ScenePosition(Point(108, 32))
    FlyCoinParticle:create(from, to, held, UiSystem:getInstance():getCurrentScreen())
    sounds:playSfx(SoundConfig.SFX_COINS_FLY)
    play { 2.3, function() game:requestLeaveMiniGame() end }
end

local function finish()
    for _, crate in ipairs(crates) do
        if find("m_BtnCrate", crate):setVisible(false) then
            actions:runAction(ActionTintTo:new(crate, Color(1, 1, 1, 1), Color(0.45, 0.45, 0.55, 1), 0.4, 0))
        end
    end
    play { 1.6, function()
        local box = MsgBoxBonusGameAward:getInstance()
        box:setupUi(game:getTotalRate(), game:getBet())
        box:show(leave)
    end }
end

local function open(crate, rate)
    crate:setPieceInfo(rate > 0 and "theme01_crate_coins" or "theme01_crate_crab")
    UiAnimationUtil:popupWindow(crate, 1, 0.8, 0.12, false, 1.15)
    if rate == 0 then
        sounds:playSfx(SoundConfig.SFX_DSA_LOSE)
        prompt("Ouch, a crab!")
        return
    end
    find("m_LblRate", crate):setText("x" .. rate)
    GeneralParticle:create(crate, "particles/star.plist", 0.8)
    sounds:playSfx(SoundConfig.SFX_METAGAME_ADD_BONUS)
    prompt(game:isGameOver() and "That is all you can carry!" or "Pick another one!")
    countWinUp()
end

local function onStage()
    -- A refusal has no win of its own: the server pays what it owes when the game is left.
    if game:getFindPairResult() ~= 0 then
        game:requestLeaveMiniGame()
        return
    end
    local crate, rate = picked, game:getRateInfo(opened)
    opened = opened + 1
    play { 0.25, function() open(crate, rate) end, 0.6, function()
        if game:isGameOver() then finish() else isPickAllowed = true end
    end }
end

local function onCrateClicked(event)
    if not isPickAllowed then return end
    isPickAllowed = false
    local button = event:getEventDispatcher()
    button:setVisible(false)
    picked = button:getParent()
    sounds:playSfx(SoundConfig.SFX_METAGAME_CHOOSE_COIN)
    play { ActionRotateTo:new(picked, 0, 0.09, 0.05, 0), ActionRotateTo:new(picked, 0.09, -0.09, 0.1, 0),
           ActionRotateTo:new(picked, -0.09, 0, 0.05, 0) }
    game:requestMiniGameStage()
end

-- The server may have refused the entry.
if game:getFindPairResult() ~= 0 then
    game:requestLeaveMiniGame()
    return
end

assert(UiParser:getInstance():attachFromFile(host:getMiniGameRootDir() .. "/huds/1280x720/mini_game.xml", root))
for number = 1, CRATES do
    crates[number] = find("m_PicCrate" .. number)
    find("m_BtnCrate", crates[number]):registerEvent(ButtonEvent.BUTTON_CLICKED, onCrateClicked)
end
find("m_LblBet"):setText(formatCoins(game:getBet()))
find("m_LblRate"):setText("x0")
find("m_LblWin"):setText("0")
prompt("Pick a crate!")
game:registerEvent(HandlerMiniGameEvent.MINI_GAME_STAGE_RESPONSE, onStage)
sounds:playSpecialBgm(SoundConfig.BGM_MINI_GAME)

local rules = MsgBoxBonusGameStart:getInstance()
rules:setupUi(_T("Washed Ashore"),
              _T("The storm has left a ship's cargo on the beach. Open one crate after another, until you meet the crab!"),
              "theme01_minigame_start_bg")
rules:show(function() isPickAllowed = true end)
