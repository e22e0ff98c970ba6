package com.orv.quova.reelsharbor;

public final class Renderer {
    private Renderer() {}

    /** Each time that the drawing surface is made: the first one starts the game. */
    public static native void surfaceCreated(int width, int height);

    /** The game goes to the background, and comes back. */
    public static native void pause();

    public static native void resume();
}
