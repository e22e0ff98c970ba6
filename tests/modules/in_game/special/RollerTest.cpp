/*
 * Tests the columns of the special themes: when they rest, how a result is written into the strip
 * and taken out again, and how stacks of wilds are kept whole or covered by big icons. Strips and
 * results are spelled as words, one letter an icon, and the strip or the rows are read back as
 * words to compare. A spin runs on the root timeline while timeStops steps the game and watches
 * each column's offset until the spin is gone.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "modules/in_game/ageOfSteam/AgeOfSteamReel.h"
#include "modules/in_game/zeus/ZeusParticleMgr.h"
#include "modules/in_game/zeus/ZeusRoller.h"
#include "tests/support/GameRun.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

namespace {

constexpr float HEIGHT = 158;

// An icon is a letter here: 'a' to 'j' for 1 to 10, W the wild, S the scatter, B the bonus.
const std::string LETTERS = "?abcdefghijWSB";

template <class Icon>
std::vector<Icon> spell(const std::string& letters) {
    std::vector<Icon> icons(letters.size());
    for (size_t i = 0; i < letters.size(); ++i) {
        // The place in LETTERS is the id: 'a' gives 1 and the name 01, W gives 11. Words must keep
        // to these letters, as any other has no place to find.
        icons[i].iconId = static_cast<int>(LETTERS.find(letters[i]));
        icons[i].picName = formatText("%02d", icons[i].iconId);
    }
    return icons;
}
const auto strip = spell<HandlerNewRolling::ROLLER_ICON_tag>;
const auto cells = spell<HandlerNewRolling::RESULT_ICON_INFO_tag>;

std::string readStrip(const SpecialRoller& roller) {
    std::string letters;
    for (const auto& icon : roller.getStrip()) letters += LETTERS[icon.iconId];
    return letters;
}

std::string readRows(const SpecialRoller& roller) {
    std::string letters;
    for (int row = 0; row < 3; ++row) letters += LETTERS[roller.getRollerIconInfo()[row]->getIconId()];
    return letters;
}

bool restsInItsRows(const SpecialRoller& roller) {
    return std::abs(roller.getRollerIconInfo()[0]->getPosition().y) < 0.1f;
}

// Columns without a room around them.
struct RollerTest : testing::Test {
    template <class Roller>
    Roller* addRoller(const std::string& className, const std::string& letters) {
        const std::string layout = "<" + className + R"( width="172" height="474">
            <Picture id="m_Picture1" width="158" height="158"/><Picture id="m_PicBigIcon" width="158" height="474"/></)" +
                                   className + ">";
        auto* roller = dynamic_cast<Roller*>(UiParser::getInstance()->loadFromXml(layout, &room));
        roller->initIcons(44, 4, strip(letters), 0, nullptr, true);
        return roller;
    }
    SpecialRollingATL* startSpin(const std::string& letters, bool quick) {
        columns.clear();
        for (int i = 0; i < 5; ++i) columns.push_back(addRoller<SpecialRoller>("PanelAgeOfSteamRoller", letters));
        auto* spin = new AgeOfSteamRollingATL({.quickSpin = quick}, columns, "spin");
        RootTimeLine::getInstance()->addSubTimeLine(spin);
        // The columns roll for half a second before the caller gets the spin, so the times
        // measured later count from here, not from the start.
        game.run(0.5f);
        return spin;
    }
    // When each column has moved for the last time.
    std::vector<float> timeStops(const LivePtr<TimeLine>& spin, const std::function<void(float)>& eachFrame = {}) {
        std::vector<float> times(columns.size());
        std::vector<float> offsets(columns.size());
        // The pointer turns empty when the timeline is gone, which ends the loop; 20 s is the
        // limit for one that never ends.
        for (float now = 0; spin && now < 20; now += GameRun::FRAME) {
            if (eachFrame) eachFrame(now);
            game.step();
            for (size_t i = 0; i < columns.size(); ++i) {
                // exchange stores the new offset and hands back the old one. Each frame with a
                // movement overwrites the time, so the last one stays, and a column that never
                // moves keeps 0.
                if (std::exchange(offsets[i], columns[i]->getIconsOffset()) != columns[i]->getIconsOffset())
                    times[i] = now;
            }
        }
        EXPECT_FALSE(spin);
        return times;
    }

    GameRun game;
    Panel room;
    std::vector<SpecialRoller*> columns;
    const std::string longStrip = "abcdefghijbadcfehgjiacebdfhjgiabcdefghijbadcfehgjiacebdfhjgi";
    // Each word is one column from top to bottom. S falls in columns 0 and 1, B in 2 and 3, as a
    // near win of each kind needs.
    const std::vector<std::string> result = {"Sab", "cSd", "eBf", "ghB", "ija"};
    SpecialRollingATL::POST_SPIN_INFO_tag makeResult() const {
        SpecialRollingATL::POST_SPIN_INFO_tag info;
        for (int i = 0; i < 5; ++i) info.icons[i] = cells(result[i]);
        return info;
    }
};

TEST_F(RollerTest, ColumnsRestOnTheResultInTheirTime) {
    const struct {
        const char* what;
        std::string strip;
        bool quick, nearWins;
        // 99 lies past the 20 s limit of timeStops, so nobody presses.
        float stopPressedAt;
        // Ordinary columns follow each other by 0.4 s, quick ones by 0.1 s even with near wins.
        // After a press the rest also follow by 0.1 s: pressed at 3, column 2 rests at 3.45 and
        // the others at 3.55 and 3.65.
        std::vector<float> times;
    } cases[] = {
        {"ordinary", longStrip, false, false, 99, {1.45f, 1.85f, 2.25f, 2.65f, 3.05f}},
        {"quick", longStrip, true, true, 99, {0.40f, 0.50f, 0.60f, 0.70f, 0.80f}},
        {"both near wins", longStrip, false, true, 99, {1.45f, 1.85f, 4.20f, 5.65f, 8.00f}},
        {"stopped in a near win", longStrip, false, true, 3, {1.45f, 1.85f, 3.45f, 3.55f, 3.65f}},
        {"stopped while the column before it settles",
         longStrip,
         false,
         true,
         1.8f,
         {1.45f, 1.85f, 2.25f, 2.35f, 2.45f}},
        {"the shortest strip", "aaa", false, true, 99, {1.45f, 1.85f, 4.20f, 5.65f, 8.00f}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        SpecialRollingATL* spin = startSpin(c.strip, c.quick);
        spin->requestStopSpin();  // too early
        Panel freeSpinHost, bonusHost;
        auto info = makeResult();
        info.freeSpinNearWin = info.bonusNearWin = c.nearWins;
        info.freeSpinOutlineHost = &freeSpinHost;
        info.bonusOutlineHost = &bonusHost;
        spin->setResultIcon(info);
        const auto times = timeStops(spin, [&](float now) {
            if (now >= c.stopPressedAt) spin->requestStopSpin();
            // At 2.5 column 2 is being waited for and at 7 column 4. With a press at 3 the outline
            // is there at 2.5, since 2.5 < 2.9, and gone at 7.
            const bool isWaiting = c.nearWins && !c.quick && now < c.stopPressedAt - 0.1f;
            if (std::abs(now - 2.5f) < 0.01f || std::abs(now - 7) < 0.01f) {
                EXPECT_EQ(OutlineParticle::getTotalInst(), isWaiting ? 1 : 0) << now;
            }
        });
        for (int i = 0; i < 5; ++i) {
            // Measured times may run late by a share that grows: 8.00 is expected at 8.12, give or
            // take 0.21.
            EXPECT_NEAR(times[i], c.times[i] + 0.03f * c.times[i] / 2, 0.02f * c.times[i] + 0.05f) << i;
            EXPECT_EQ(readRows(*columns[i]), result[i]);
            EXPECT_TRUE(restsInItsRows(*columns[i]));
        }
        EXPECT_EQ(OutlineParticle::getTotalInst(), 0);
    }

    // Only the last result stays in the strip.
    timeStops([&] {
        auto* spin = startSpin(longStrip, true);
        spin->setResultIcon(makeResult());
        return spin;
    }());
    auto* again = new AgeOfSteamRollingATL({}, columns, "spin");
    RootTimeLine::getInstance()->addSubTimeLine(again);
    again->setResultIcon({.icons = {{0, cells("WWW")}}});
    timeStops(again);
    const std::string letters = readStrip(*columns[0]);
    // Counts the places where the strip differs from the original. Three means that WWW is in and
    // the earlier Sab is out.
    EXPECT_EQ(
        std::inner_product(letters.begin(), letters.end(), longStrip.begin(), 0, std::plus(), std::not_equal_to()), 3);
    EXPECT_EQ(readStrip(*columns[1]), longStrip);

    // A spin that is given up leaves them on it, and one without strips ends too.
    auto* refused = new AgeOfSteamRollingATL({}, columns, "spin");
    RootTimeLine::getInstance()->addSubTimeLine(refused);
    game.run(0.43f);
    RootTimeLine::getInstance()->removeSubTimeLine(refused);
    EXPECT_EQ(readRows(*columns[0]), "WWW");
    EXPECT_TRUE(restsInItsRows(*columns[0]));
    // With no strip the result has nowhere to go; what counts is that timeStops sees the spin end.
    auto* empty = startSpin("", false);
    empty->setResultIcon(makeResult());
    timeStops(empty);
}

TEST_F(RollerTest, ZeusLeavesNoStackInPart) {
    // The result is written in place of the three letters in the middle.
    const struct {
        // A stack is three wilds high. Writing eee over the lower two of a stack strands the W at
        // place 5, which becomes a; eeW ends with the top of a stack, so the two places below it
        // become W. An old stack that the new one overlaps or touches gives way to a as well.
        const char *before, *result, *after;
    } cases[] = {
        {"bbbbbb"
         "ccc"
         "ddWWWW",
         "eeW",
         "bbbbbb"
         "eeW"
         "WWaaaW"},
        {"bbbbbb"
         "ccc"
         "dWWWWd",
         "eeW",
         "bbbbbb"
         "eeW"
         "WWaaWd"},
        {"bbbbbb"
         "ccc"
         "dddddd",
         "WeW",
         "bbbbWW"
         "WeW"
         "WWdddd"},
        {"bbbbbW"
         "WWc"
         "dddddd",
         "eee",
         "bbbbba"
         "eee"
         "dddddd"},
        {"bbbbWW"
         "Wcc"
         "dddddd",
         "eWW",
         "bbbbaa"
         "eWW"
         "Wddddd"},
        {"bbbbbb"
         "ccW"
         "WWdddd",
         "WWe",
         "bbbbbW"
         "WWe"
         "aadddd"},
        {"bbbbWW"
         "Wcc"
         "dddddd",
         "Wee",
         "bbbbWW"
         "Wee"
         "dddddd"},
        {"bbbbbb"
         "cWW"
         "Wddddd",
         "WWW",
         "bbbbbb"
         "WWW"
         "addddd"},
    };
    for (const auto& c : cases) {
        auto* roller = addRoller<ZeusRoller>("ZeusRoller", c.before);
        roller->setResultIconInfo(6, cells(c.result));
        roller->comeToRest();
        EXPECT_EQ(readStrip(*roller), c.after) << c.before << " " << c.result;
        // An empty result puts the original letters back, also those changed outside the middle.
        roller->setResultIconInfo(14, {});
        roller->comeToRest();
        EXPECT_EQ(readStrip(*roller), c.before);
    }
    auto* tiny = addRoller<ZeusRoller>("ZeusRoller", "bbb");
    tiny->setResultIconInfo(1, cells("WeW"));
    tiny->comeToRest();
    EXPECT_EQ(readRows(*tiny), "WeW");
}

TEST_F(RollerTest, BigIconsCoverTheStacksAndLockTheColumn) {
    constexpr float HIDDEN = 9999;
    const struct {
        const char* strip;
        // Row r sets bit r + 1: wilds in rows 0 and 2 give 2 + 8 = 10.
        int rowMask;
        // Rows where the two big icons begin. A lone wild in row 0 is the end of a stack, so its
        // icon begins at -2, above the window; the fourth wild of WWWWbb begins another stack at
        // 3.
        float upper, lower;
    } cases[] = {{"WWWWbb", 14, 0, 3}, {"Wbbbbb", 2, -2, HIDDEN}, {"bWWWbb", 12, HIDDEN, 1}, {"WbWWWb", 10, -2, 2}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.strip);
        auto* roller = addRoller<ZeusRoller>("ZeusRoller", c.strip);
        roller->setNeedBigIconFalg(true);
        roller->initBigWildIocn();
        const auto findRows = [roller] {
            std::vector<float> rows;
            for (uint32_t i = 0; i < roller->getNumChildren(); ++i) {
                const auto* big = dynamic_cast<ZeusBigIcon*>(roller->getChild(i));
                if (big) rows.push_back(big->isVisible() ? big->getPosition().y / HEIGHT : HIDDEN);
            }
            return rows;
        };
        EXPECT_EQ(findRows(), (std::vector{c.upper, c.lower}));

        RootTimeLine::getInstance()->addSubTimeLine(roller->createChangeBigIconATL(c.rowMask, true));
        game.run(1);
        // A locked column has one big icon over all its rows, and moving the strip must not shift
        // it.
        roller->setIconsOffset(300);
        EXPECT_EQ(findRows(), c.upper == HIDDEN ? (std::vector{HIDDEN, 0.0f}) : (std::vector{0.0f, HIDDEN}));
    }

    auto* pool = ZeusParticleMgr::getInstance();
    // Nothing is lent before preCreate or after clear, so callers must expect null.
    EXPECT_FALSE(pool->checkOutParticle(ZeusParticleMgr::ZEUS));
    pool->preCreate();
    std::set<MovieClipParticle*> lent;
    for (int i = 0; i < 7; ++i) lent.insert(pool->checkOutParticle(ZeusParticleMgr::ZEUS).get());
    EXPECT_EQ(lent.size(), 7u);
    EXPECT_TRUE(pool->checkInParticle(ZeusParticleMgr::ZEUS, *lent.begin()));
    EXPECT_FALSE(pool->checkInParticle(ZeusParticleMgr::BIG_LIGHTNING, *lent.begin()));
    EXPECT_EQ(pool->checkOutParticle(ZeusParticleMgr::ZEUS).get(), *lent.begin());
    pool->clear();
    EXPECT_FALSE(pool->checkOutParticle(ZeusParticleMgr::ZEUS));
}

}  // namespace
