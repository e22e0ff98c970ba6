/*
 * Copies the attributes of layout elements into the controls created for them. Each parseWindow
 * first checks the class of the window, then lets its base parser read the common attributes, and
 * last reads its own. A wrong class or a failure in the base gives false before the control's own
 * attributes are touched. Text is translated on the way in, and a tab bar also looks up the panels
 * it switches.
 */
#include "ui/WindowParsers.h"

#include <algorithm>

#include "utils/Localization.h"
#include "utils/StringUtil.h"

using engine::XmlElement;

bool PictureParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* picture = dynamic_cast<Picture*>(window);
    // The cast is tested first, so a window of another class isn't changed at all.
    if (!picture || !IWindowParser::parseWindow(element, window)) return false;
    picture->setPieceInfo(getXmlItemString(element, "piece_id"));
    const std::string mode = getXmlItemString(element, "scale_mode");
    // A missing or unknown mode means no scaling.
    picture->setScaleMode(mode == "fitx"      ? Picture::SCALE_MODE_FIT_X
                          : mode == "fity"    ? Picture::SCALE_MODE_FIT_Y
                          : mode == "fitxy"   ? Picture::SCALE_MODE_FIT_XY
                          : mode == "stretch" ? Picture::SCALE_MODE_STRETCH
                                              : Picture::SCALE_MODE_NO_SCALE);
    return true;
}

// Also serves the buttons, edit boxes and toggle buttons, whose parsers derive from this one.
bool LabelParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* label = dynamic_cast<Label*>(window);
    if (!label || !IWindowParser::parseWindow(element, window)) return false;
    label->setFontSize(getXmlItemFloat(element, "font_size", 12));
    const std::string align = getXmlItemString(element, "text_align");
    // Any other value sets neither bit, so the label keeps the alignment it was created with.
    if (align == "center") label->setLabelState(Label::LABEL_STATE_CENTER, true);
    if (align == "right") label->setLabelState(Label::LABEL_STATE_RIGHT, true);
    label->setLabelState(Label::LABEL_STATE_WORD_WRAP, getXmlItemBoolean(element, "word_wrap", false));
    label->setLabelState(Label::LABEL_STATE_BOLD, getXmlItemBoolean(element, "word_bold", false));
    label->setLabelState(Label::LABEL_STATE_ITALIC, getXmlItemBoolean(element, "word_italic", false));
    label->setLabelState(Label::LABEL_STATE_UNDERLINE, getXmlItemBoolean(element, "underline", false));
    label->setColorStyle(getXmlItemString(element, "text_color_style", "null"));
    std::string text = getXmlItemString(element, "text");
    // Done before the translation, so the text that is looked up has line feeds where the layout
    // has carriage returns.
    std::replace(text.begin(), text.end(), '\r', '\n');
    // An empty text is neither looked up nor set.
    if (!text.empty()) label->setText(locateGetTranslation(text));
    return true;
}

bool ProgressBarHParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* bar = dynamic_cast<ProgressBarH*>(window);
    if (!bar || !IWindowParser::parseWindow(element, window)) return false;
    const std::string style = getXmlItemString(element, "inner_style");
    // Without the attribute the bar keeps the style it has.
    if (!style.empty()) bar->setInnerStyle(style);
    return true;
}

bool ScrollContainerParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* container = dynamic_cast<ScrollContainer*>(window);
    if (!container || !IWindowParser::parseWindow(element, window)) return false;
    // Comes last, when the base parser has already applied the attributes.
    container->updateContainer();
    return true;
}

bool TabButtonParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* button = dynamic_cast<TabButton*>(window);
    if (!button || !ButtonParser::parseWindow(element, window)) return false;
    // Attributes that are missing or empty are skipped, so the button keeps its present style for
    // them.
    const auto set = [&](const char* name, bool (TabButton::*setter)(const std::string&)) {
        const std::string id = getXmlItemString(element, name);
        if (!id.empty()) (button->*setter)(id);
    };
    set("check_style", &TabButton::setCheckedStyle);
    set("uncheck_style", &TabButton::setUnCheckStyle);
    set("text_check_style", &TabButton::setCheckTextColorStyle);
    set("text_uncheck_style", &TabButton::setUnCheckTextColorStyle);
    set("check_mask", &TabButton::setCheckedMask);
    set("uncheck_mask", &TabButton::setUncheckMask);
    button->setGroupId(getXmlItemFloat(element, "group", 1));
    // Comes after the styles and the group, so they are known when the state is set.
    button->setCheckState(getXmlItemBoolean(element, "check", false));
    return true;
}

bool TabBarParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* bar = dynamic_cast<TabBar*>(window);
    if (!bar || !IWindowParser::parseWindow(element, window)) return false;
    // Unlike in TabButtonParser, the setter is called in any case, with the fallback when the
    // attribute is missing.
    const auto set = [&](const char* name, bool (TabBar::*setter)(const std::string&), const char* fallback) {
        (bar->*setter)(getXmlItemString(element, name, fallback));
    };
    bar->setFontSize(getXmlItemFloat(element, "font_size", 12));
    bar->setFontBold(getXmlItemBoolean(element, "font_bold", false));
    set("left_check_style", &TabBar::setLeftCheckedStyle, "bs_btn_default");
    set("left_uncheck_style", &TabBar::setLeftUnCheckStyle, "bs_btn_default");
    set("check_style", &TabBar::setMidCheckedStyle, "bs_btn_default");
    set("uncheck_style", &TabBar::setMidUnCheckStyle, "bs_btn_default");
    set("right_check_style", &TabBar::setRightCheckedStyle, "bs_btn_default");
    set("right_uncheck_style", &TabBar::setRightUnCheckStyle, "bs_btn_default");
    bar->setSelectedIndex(getXmlItemInt(element, "checked_index", 1));
    set("text_checked_color_style", &TabBar::setCheckTextColorStyle, "null");
    set("text_uncheck_color_style", &TabBar::setUnCheckTextColorStyle, "null");
    set("check_mask", &TabBar::setCheckedMask, "bs_btn_default");
    set("uncheck_mask", &TabBar::setUncheckMask, "bs_btn_default");

    std::vector<std::string> titles;
    const std::string text = getXmlItemString(element, "text");
    // The list is translated as a whole and split afterwards, so a translation must keep the
    // commas: "One,Two,Three" gives three titles.
    if (!text.empty()) StringUtil::splitString(titles, locateGetTranslation(text), ",");
    // Without a text the list is empty, and it is handed over all the same.
    bar->setTabButtonsLabel(titles);

    std::vector<std::string> ids;
    const std::string panels = getXmlItemString(element, "bind_panel");
    if (!panels.empty()) StringUtil::splitString(ids, panels, ",");
    std::vector<IWindow*> windows;
    for (const std::string& id : ids) {
        // The search starts at the bar's parent, so a panel must already exist there when the bar
        // is parsed. A bar without a parent gets a null for each id; the list thus stays as long
        // as the ids, and a panel keeps the place of its id.
        windows.push_back(bar->getParent() ? bar->getParent()->findChildById(id, true) : nullptr);
    }
    bar->setBindingView(windows);

    // Keeps the count within 0 and MAX_TABS, whatever the layout says: 250 becomes 100 and -3
    // becomes 0.
    bar->setPageCount(std::clamp(getXmlItemInt(element, "page_num", 1), 0, MAX_TABS));
    return true;
}

bool ToggleButtonParser::parseWindow(const XmlElement& element, IWindow* window) {
    auto* button = dynamic_cast<ToggleButton*>(window);
    // Text, font and colour come from the label attributes; what follows is only what a toggle
    // adds.
    if (!button || !LabelParser::parseWindow(element, window)) return false;
    button->setChecked(getXmlItemBoolean(element, "check", false), false);
    // These go to the button without a test for an empty value, unlike the styles in
    // TabButtonParser.
    button->setCheckedStyle(getXmlItemString(element, "check_style"));
    button->setUnCheckedStyle(getXmlItemString(element, "uncheck_style"));
    button->setCheckedMaskStyle(getXmlItemString(element, "check_mask"));
    return true;
}
