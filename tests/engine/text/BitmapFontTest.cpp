/*
 * Writes small font descriptions and checks what the loader makes of them. A good one gives glyphs
 * by character, kerning by pair and the path of its texture, and a broken one gives no font but a
 * log line with the file's name.
 */
#include "engine/text/BitmapFont.h"

#include <gmock/gmock.h>

#include "engine/files/FileSystem.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"

using engine::BitmapFont;
using testing::Contains;
using testing::HasSubstr;

namespace {

struct BitmapFontTest : testing::Test {
    TemporaryFolder folder;

    std::string write(const std::string& name, const std::string& text) const {
        engine::FileSystem::replaceFile(folder.path + name, text);
        return folder.path + name;
    }
};

}  // namespace

TEST_F(BitmapFontTest, ReadsGlyphsAndKerning) {
    const std::string path = write("digits.fnt",
                                   "# digits\n"
                                   "font lineHeight=58 texture=digits.png\n"
                                   "glyph id=49 x=2 y=3 width=24 height=40 offsetX=1 offsetY=8.5 advance=27\n"
                                   "kerning first=49 second=55 amount=-2\n");
    const auto font = BitmapFont::load(path);
    ASSERT_TRUE(font);
    EXPECT_EQ(font->getLineHeight(), 58);
    // The texture is looked for beside the font file.
    EXPECT_EQ(font->getTexturePath(), folder.path + "digits.png");
    // '1' is 49, the id in the file, and '7' is 55.
    const auto* one = font->find('1');
    ASSERT_TRUE(one);
    EXPECT_EQ(one->rect, (Rect{2, 3, 24, 40}));
    EXPECT_EQ(one->offset, (Point{1, 8.5f}));
    EXPECT_EQ(one->advance, 27);
    EXPECT_FALSE(font->find('2'));
    EXPECT_EQ(font->getKerning('1', '7'), -2);
    // Kerning depends on the order of the pair, and a pair that is not listed gives 0.
    EXPECT_EQ(font->getKerning('7', '1'), 0);
    // Loading the same path again gives the same font object.
    EXPECT_EQ(font, BitmapFont::load(path));
}

TEST_F(BitmapFontTest, RefusesWhatIsBroken) {
    const std::string head = "font lineHeight=58 texture=digits.png\n";
    // In turn: no glyph, a glyph before the font line, a line cut short, a negative and a nan
    // width, a negative id, and binary data. The last needs its length of 8, since it contains
    // zero bytes.
    const std::string cases[] = {
        head,
        "glyph id=49 x=2 y=3 width=24 height=40 advance=27\n" + head,
        head + "glyph id=49 x=2 y=3 wid",
        head + "glyph id=49 x=2 y=3 width=-24 height=40 advance=27",
        head + "glyph id=49 x=2 y=3 width=nan height=40 advance=27",
        head + "glyph id=-1 x=2 y=3 width=24 height=40 advance=27",
        std::string("\x89PNG\r\n\0\0", 8),
    };
    for (const std::string& text : cases) {
        const std::string path = write("broken.fnt", text);
        const LogLines log;
        EXPECT_FALSE(BitmapFont::load(path)) << text;
        EXPECT_THAT(log.all(), Contains(HasSubstr("broken.fnt"))) << text;
    }
    EXPECT_FALSE(BitmapFont::load(folder.path + "missing.fnt"));
}
