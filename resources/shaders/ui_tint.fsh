#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif

uniform sampler2D u_texture;
uniform sampler2D u_texture_alpha;
varying vec2 v_texCoord;
uniform vec4 u_tintColor;  // added to the picture's own

void main() {
    vec4 color = texture2D(u_texture, v_texCoord);
    color.a *= texture2D(u_texture_alpha, v_texCoord).r;
    gl_FragColor = clamp(color + u_tintColor, 0.0, 1.0);
}
