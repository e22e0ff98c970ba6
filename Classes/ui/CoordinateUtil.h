#pragma once

#include "engine/base/Types.h"

class IWindow;

// Places of windows: on the screen, in each other, and in the engine's space (y up).
class CoordinateUtil {
  public:
    static bool initialize(float defineWidth, float defineHeight, float deviceWidth, float deviceHeight);
    static void terminate() {}

    static Point uiPosition2ScenePosition(const Point& point) { return {point.x, m_DefineSize.height - point.y}; }
    static Point scenePosition2UiPosition(const Point& point) { return {point.x, m_DefineSize.height - point.y}; }
    // In its parent, or on the screen when it has none.
    static void centerWindow(IWindow* window);
    // Follows the edges of a screen that shows more or less than the design area: by half the difference times the
    // factors.
    static void adjustPosition(Point& out, const Point& point, float factorX, float factorY);
    static void adjustPosition(IWindow* window, float factorX, float factorY);
    static bool setScreenPosition(IWindow* window, const Point& screenPosition);
    // To another parent, staying where it is on the screen.
    static void shiftLayer(IWindow* window, IWindow* newParent);
    static bool isInScreen(const Point& point, const Size& size);
    static Point getAlignScreenPosition(const IWindow* window, const IWindow* target);
    static void alignCenterPoint(IWindow* window, const IWindow* target);
    static bool replaceWindow(IWindow* old, IWindow* replacement, bool deleteOld, bool copyPosition, bool copySize);

    static Point getScreenPos(const IWindow* window, const IWindow* ancestor = nullptr);
    static Point getLocalPosByScreenPos(const IWindow* window, const Point& screenPosition,
                                        const IWindow* ancestor = nullptr);
    static Point getScreenPosByLocalPos(const IWindow* window, const Point& localPosition,
                                        const IWindow* ancestor = nullptr);
    static Point getLocalPosByOtherWndLocalPos(const IWindow* window, const IWindow* other, const Point& point,
                                               const IWindow* ancestor = nullptr,
                                               const IWindow* otherAncestor = nullptr);

  private:
    static inline Size m_DefineSize;  // the design area
    static inline Size m_DeviceSize;  // what the window shows of it, in design units
};
