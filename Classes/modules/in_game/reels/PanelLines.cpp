/*
 * Places the numbered buttons of the pay lines at the height where their lines end. The buttons
 * are made on demand, cached by line index and used again by the next reset, which detaches the
 * old set and adds what the new room needs. Position, size and font come from a sample button in
 * the layout, so postAttachedFromXml has to run before the first button is made. A click is passed
 * on as a PanelLinesEvent with the line index.
 */
#include "modules/in_game/reels/PanelLines.h"

#include <algorithm>

#include "modules/in_game/GameDefine.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/sound/SoundMgr.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"

namespace {

const bool registered = registerWindow<PanelLines, PanelParser>("PanelLines");

constexpr int ONE_COLUMN = 30;  // more stand in two

// Writes its number with the figures that the theme draws. A text is a picture of its own, and a room has up to 99 of
// these buttons.
class LineButton : public Button {
  public:
    // Needs the text to be set before. The text 17 asks for the pieces of 1 and 7; if one is
    // missing the list is emptied and the button falls back to plain text.
    void setFigures(int resId) {
        m_figures.clear();
        for (const char figure : getText()) {
            const std::string piece = formatText("theme%d_figure_%d", resId, figure - '0');
            if (!UiResMgr::getInstance()->hasPieceInfo(piece)) return m_figures.clear();
            m_figures.push_back(UiResMgr::getInstance()->findPieceInfo(piece));
        }
    }
    void updateText() override {
        // With figures the text picture isn't made, which saves one picture per button.
        if (m_figures.empty()) Button::updateText();
    }
    void renderText(const Point& origin, int state) override {
        if (m_figures.empty()) return Button::renderText(origin, state);
        float width = 0;
        for (const PieceInfo* figure : m_figures) width += figure->getSize().width;
        // The pieces are drawn to fit font size 20, so size 25 enlarges them by 1.25.
        const float scale = getFontSize() / DRAWN_FONT_SIZE;
        // Centres the row of figures: two of width 10 at scale 1.25 take 25, so on a button of
        // width 45 they start at 10.
        Point corner = origin + getPosition() + Point{(getSize().width - width * scale) / 2, 0};
        for (PieceInfo* figure : m_figures) {
            const Size size{figure->getSize().width * scale, figure->getSize().height * scale};
            figure->render(corner + Point{0, (getSize().height - size.height) / 2}, size);
            corner.x += size.width;
        }
    }

  private:
    static constexpr float DRAWN_FONT_SIZE = 20;

    std::vector<PieceInfo*> m_figures;
};

}  // namespace

PanelLines::~PanelLines() {
    for (Button* button : m_cache) {
        // Buttons with a parent are left to that parent; deleting them here as well would free
        // them twice.
        if (!button->getParent()) delete button;
    }
}

bool PanelLines::postAttachedFromXml() {
    Button* sample = nullptr;
    if (bind(sample, "m_BtnLine1")) {
        m_buttonSize = sample->getSize();
        m_buttonPosition = sample->getPosition();
        m_fontSize = sample->getFontSize();
    }
    // The sample is deleted with the other children, so its values have to be read before.
    removeAllChildren(true);
    return true;
}

Button* PanelLines::getButton(int line) {
    while (line >= static_cast<int>(m_cache.size())) {
        auto* button = new LineButton;
        button->setPosition(m_buttonPosition);
        button->setSize(m_buttonSize);
        button->setFontSize(m_fontSize);
        button->setCustomData(static_cast<int>(m_cache.size()));
        button->setInt(static_cast<int>(m_cache.size()) + 1);
        onClick(button, &PanelLines::onButtonClicked);
        m_cache.push_back(button);
    }
    return line >= 0 ? m_cache[line] : nullptr;
}

void PanelLines::reset(int themeId, int lineCount, bool isLeft, float scale) {
    // Detaches without deleting, since the cache still holds these buttons.
    removeAllChildren(false);
    const int resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    const std::string background = formatText("bs_theme%d_bg_connection", resId);
    const std::string color = formatText("cs_line_color_%02d", resId);
    const float top = getScreenPosition().y;
    std::vector<Button*> buttons;
    for (int i = 0; i < lineCount; ++i) {
        Button* button = getButton(i);
        const Point end =
            CoordinateUtil::scenePosition2UiPosition(isLeft ? GameDefine::getBeginLinePoint(i, lineCount, scale)
                                                            : GameDefine::getEndLinePoint(i, lineCount, scale));
        // The line end is in screen units, so the top of the panel is taken off: end 300, top 100
        // and height 40 give 180. The x goes back to the sample's, which undoes a shift from an
        // earlier reset.
        button->setPosition(m_buttonPosition.x, end.y - top - m_buttonSize.height / 2);
        button->setBgStyle(background);
        button->setColorStyle(color);
        // The cast holds because getButton fills the cache with LineButton objects alone.
        static_cast<LineButton*>(button)->setFigures(resId);
        const auto& offset = GameDefine::getLineOffsetInfo(i, lineCount);
        button->setVisible(isLeft ? offset.left_button : offset.right_button);
        addChild(button);
        buttons.push_back(button);
    }
    if (lineCount <= ONE_COLUMN) return;
    // Visible buttons come first, from top to bottom, so that hidden ones don't disturb the
    // alternation below.
    std::stable_sort(buttons.begin(), buttons.end(), [](const Button* first, const Button* second) {
        if (first->isVisible() != second->isVisible()) return first->isVisible();
        return first->getPosition().y < second->getPosition().y;
    });
    const float outwards = m_buttonSize.width / (isLeft ? -2.0f : 2.0f);
    for (size_t i = 1; i < buttons.size(); i += 2) {
        // Every second button moves half a width away from the reels: with width 40, by -20 on the
        // left and 20 on the right.
        buttons[i]->setPosition(buttons[i]->getPosition() + Point{outwards, 0});
    }
}

void PanelLines::followLineEnds(bool isLeft) {
    const float endLength = GameDefine::getIconPointOfLine(0, 0).x - GameDefine::getBeginLinePoint(0, 0, 1).x;
    // With a length of 50 and a scale of 1.2 the panel moves 10 towards the reels; at scale 1 it
    // stays. The shift is added to the current position, so a second call moves it again.
    const float inwards = endLength * (GameDefine::getScale() - 1);
    setPosition(getPosition() + Point{isLeft ? inwards : -inwards, 0});
}

void PanelLines::animateButton(int line) {
    // Looks in the cache alone, so unlike getButton it makes no button for an unknown line.
    if (line < 0 || line >= static_cast<int>(m_cache.size())) return;
    auto* sequence = new ActionSequeue;
    sequence->addAction(new ActionScaleTo(m_cache[line], 1, 1.1f, 0.3f));
    sequence->addAction(new ActionScaleTo(m_cache[line], 1.1f, 1, 0.3f));
    ActionMgr::getInstance()->runAction(sequence, true);
}

void PanelLines::onButtonClicked(ButtonEvent& event) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CLICK_LINE);
    const auto* button = dynamic_cast<Button*>(event.getEventDispatcher());
    // The data is the index from 0, one less than the number on the button.
    if (button) dispatchEvent(PanelLinesEvent(button->getCustomData()));
}
