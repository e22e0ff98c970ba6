#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif

uniform sampler2D u_texture;
uniform sampler2D u_texture_alpha;
varying vec2 v_texCoord;
varying vec2 v_position;
uniform vec2 v_center;
uniform float f_radius;

// The picture with a round hole in it, a little soft at the edge.
void main() {
    vec4 color = texture2D(u_texture, v_texCoord);
    color.a *= texture2D(u_texture_alpha, v_texCoord).r;
    color.a *= smoothstep(f_radius - 1.0, f_radius + 1.0, distance(v_position, v_center));
    gl_FragColor = color;
}
