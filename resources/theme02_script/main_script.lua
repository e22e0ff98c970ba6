-- The Captain's Chart, a find-pair game (type 5). A pick names a tile, from 0. Its answer has the tile's picture as the
-- index (1 to 6), the coins of the pair that it completes as the pair value, the share of the pairs found as the percent,
-- and the seconds left. The clock starts with the first pick, and the server pays when the game is left.

local TILES = 12
local SECONDS = 40
local WRONG_PICK = 1
local CLOCK = 1  -- the id of its action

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

local first, picked = nil, nil  -- the tile that lies open, and the one whose answer is awaited
local isBusy = true
local isTimeUp = false
local secondsLeft = nil  -- once the clock runs
local win = 0

local function turn(tile, faceUp, afterwards)
    sounds:playSfx(SoundConfig.SFX_DSA_FLIP_CARD)
    play { ActionScaleTo:new(tile, Point(1, 1), Point(0, 1), 0.08, 0), function()
        find("m_PicFace", tile):setVisible(faceUp)
        find("m_PicBack", tile):setVisible(not faceUp)
    end, ActionScaleTo:new(tile, Point(0, 1), Point(1, 1), 0.08, 0), afterwards }
end

local function finish(text)
    isBusy = true
    actions:removeActionById(CLOCK)
    local banner = find("m_PanelEnd")
    find("m_LblEnd", banner):setText(_T(text))
    banner:setVisible(true)
    UiAnimationUtil:popupWindow(banner)
    play { 1.6, function()
        local box = MsgBoxBonusGameAward:getInstance()
        box:setupUi(win / game:getBet(), game:getBet())
        box:show(function() game:requestLeaveMiniGame() end)
    end }
end

-- A pick that is under way still counts.
local function goOn()
    isBusy = false
    if game:getPercent() >= 100 then
        finish("All pairs found!")
    elseif isTimeUp then
        finish("Time is up!")
    end
end

local function showTime(seconds)
    find("m_LblTime"):setInt(math.ceil(seconds))
    find("m_BarTime"):setProgress(seconds * 100, SECONDS * 100)
end

local function runClock(seconds)
    actions:removeActionById(CLOCK)
    secondsLeft = seconds
    local clock = ActionLerp:new(function(left)
        secondsLeft = left
        showTime(left)
    end, seconds, 0, seconds, CLOCK)
    clock:registerEvent(ActionEvent.ACTION_STOPPED, function()
        isTimeUp = true
        if not isBusy then goOn() end
    end)
    actions:runAction(clock)
end

local function celebrate(tiles, picture)
    sounds:playSfx(SoundConfig.SFX_METAGAME_ADD_BONUS)
    for _, tile in ipairs(tiles) do
        UiAnimationUtil:popupWindow(tile, 1, 0.9, 0.1, false, 1.15)
        GeneralParticle:create(tile, "particles/star.plist", 0.8)
    end
    find("m_PicFound", find("m_PanelPay" .. picture, find("m_PanelPays"))):setVisible(true)
    find("m_LblWin"):setText(formatCoins(win))
end

local function onAnswer()
    if game:getFindPairResult() ~= 0 then
        isTimeUp = isTimeUp or game:getFindPairResult() ~= WRONG_PICK
        return goOn()
    end
    local tile, other, picture, coins = picked, first, game:getIndex(), game:getPairValue()
    first = not other and tile or nil
    win = win + coins
    -- The server's clock counts; ours only runs between its answers.
    if not secondsLeft or math.abs(secondsLeft - game:getRemainSec()) > 1.5 then runClock(game:getRemainSec()) end
    find("m_PicFace", tile):setPieceInfo("theme02_tile_" .. picture)
    turn(tile, true, function()
        if not other then
            goOn()
        elseif coins > 0 then
            celebrate({ tile, other }, picture)
            goOn()
        else
            play { 0.55, function()
                turn(other, false)
                turn(tile, false, goOn)
            end }
        end
    end)
end

local function onTileClicked(event)
    if isBusy then return end
    isBusy = true
    picked = event:getEventDispatcher():getParent()
    game:requestMiniGameFindPair(picked:getCustomData())
end

-- The server may have refused the entry.
if game:getFindPairResult() ~= 0 then
    game:requestLeaveMiniGame()
    return
end

assert(UiParser:getInstance():attachFromFile(host:getMiniGameRootDir() .. "/huds/1280x720/mini_game.xml", root))
for number = 0, TILES - 1 do
    local tile = find("m_PanelTile" .. number)
    tile:setCustomData(number)
    find("m_PicBack", tile):registerEvent(ButtonEvent.BUTTON_CLICKED, onTileClicked)
end
find("m_LblBet"):setText(formatCoins(game:getBet()))
find("m_LblWin"):setText("0")
showTime(SECONDS)
game:registerEvent(HandlerMiniGameEvent.MINI_GAME_FIND_PAIR_RESPONSE, onAnswer)
sounds:playSpecialBgm(SoundConfig.BGM_MINI_GAME)

local rules = MsgBoxBonusGameStart:getInstance()
rules:setupUi(_T("The Captain's Chart"),
              _T("Turn two tiles at a time and find the pairs. Every pair pays, and you have 40 seconds from your first tile."),
              "theme02_minigame_start_bg")
rules:show(function() isBusy = false end)
