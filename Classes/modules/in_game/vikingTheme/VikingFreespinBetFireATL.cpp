/*
 * Shows a multiple such as "5X" popping up over a burning flame. The constructor makes the panel
 * visible, writes the number while it is still transparent and picks its colour from the scheme
 * and multiple indexes. onStart then plays the flame clip and the label's tween side by side, and
 * the destructor takes the clip out of the panel.
 */
#include "modules/in_game/vikingTheme/VikingFreespinBetFireATL.h"

#include "custom_controls/LabelBMFont.h"
#include "particles/EffectTimeLines.h"
#include "ui/TweenTimeLine.h"
#include "utils/Localization.h"

// From cold for a scheme's lowest multiple to hot for its highest.
static Color4F getMultipleColor(int scheme, int multiple) {
    constexpr Color4F BLUE{0.109f, 0.545f, 1, 1};
    constexpr Color4F TEAL{0, 0.921f, 0.65f, 1};
    constexpr Color4F GREEN{0.117f, 0.827f, 0.043f, 1};
    constexpr Color4F YELLOW{1, 1, 0.286f, 1};
    constexpr Color4F ORANGE{0.992f, 0.372f, 0, 1};
    constexpr Color4F RED{0.996f, 0.2f, 0, 1};
    // One row for each scheme, with 3, 4 and 6 colours. Scheme 1 with multiple index 2 gives
    // yellow, while index 4 lies past the end of that row and falls back to blue.
    static const std::vector<std::vector<Color4F>> colors = {
        {BLUE, GREEN, ORANGE}, {BLUE, GREEN, YELLOW, ORANGE}, {BLUE, TEAL, GREEN, YELLOW, ORANGE, RED}};
    const bool isKnown =
        scheme >= 0 && scheme < std::ssize(colors) && multiple >= 0 && multiple < std::ssize(colors[scheme]);
    return isKnown ? colors[scheme][multiple] : BLUE;
}

VikingFreespinBetFireATL* VikingFreespinBetFireATL::createATL(const INFO_tag& info, const std::string& name) {
    return new VikingFreespinBetFireATL(info, name);
}

VikingFreespinBetFireATL::VikingFreespinBetFireATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name),
      m_panel(info.panel),
      m_label(info.label),
      m_color(getMultipleColor(info.schemeIndex, info.multipleIndex)),
      m_fire(MovieClipParticle::create("movie_clips/free_spin_01.xml")) {
    if (m_panel) m_panel->setVisible(true);
    if (!m_label) return;
    m_label->setAlpha(0);
    m_label->setText(formatText("%dX", info.multiple));
}

VikingFreespinBetFireATL::~VikingFreespinBetFireATL() {
    // The clip is not removed when its animation ends, so it has to be unbound here.
    if (m_fire) m_fire->bindToWindow(nullptr);
}

void VikingFreespinBetFireATL::onStart() {
    if (m_label) m_label->setColor(m_color);
    MovieClipATL::INFO_tag fire;
    fire.useExisting = true;
    fire.clip = m_fire.get();
    fire.window = m_panel.get();
    fire.flags = IWindow::NODE_LAYER_FLAG_BACK | IWindow::NODE_LAYER_LISTEN_UPDATE;
    fire.removeAtEnd = false;

    auto* show = new TimeLine("VikingFreespinBetFireATL::ShowBetATL");
    show->addSubTimeLine(new MovieClipATL(fire, "VikingFreespinBetFireATL::BetFireBlowUpATL"));
    // The number starts 0.15 seconds after the flame, overshoots to 1.3 times its size and settles
    // at 1.
    show->addSubTimeLine(new TweenTimeLine(m_label.get(), "t=0,s=0,a=0|t=0.15,s=1.3,a=1|t=0.25,s=1,a=1"), nullptr,
                         0.15f);
    addSubTimeLine(show);
}
