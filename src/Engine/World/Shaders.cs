/*
 * Holds the GLSL source of the vertex and fragment stages that WorldRenderer compiles into its
 * shader. Locations 0 to 4 are read per corner and 5 to 9 per instance, so their order must match
 * the layout of the buffers, and the uniform names those that WorldRenderer looks up. The vertex
 * stage turns and moves a corner, lights it and writes a finished colour. In pass 1 it slides the
 * corner along the sun's ray down to height 0 instead: with the sun towards (-.55, 1, -.25), a
 * corner at height 2 moves by 1.1 in x.
 */
namespace Engine;

/// <summary>The one program that draws the world.</summary>
static class Shaders
{
    /// <summary>Facets are flat, so light is reckoned per corner and costs nothing per pixel.</summary>
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec3 rim;       // Where the outline's hull grows to; zero on the body.
        layout(location = 3) in vec4 paint;
        layout(location = 4) in vec4 traits;    // Side, glow, sway, ground.
        layout(location = 5) in vec4 rowX;
        layout(location = 6) in vec4 rowY;
        layout(location = 7) in vec4 rowZ;
        layout(location = 8) in vec4 tint;      // Side colour, alpha.
        layout(location = 9) in vec4 state;     // Flash, frost, shine, outline.
        uniform mat4 view;
        uniform vec3 sun, light, ambient;
        uniform vec2 size;
        uniform float time, pass, line;         // Line: in pixels, at a distance of one. Pass: 0 colours, 1 shadows, 2 plans of what is being built.
        out vec4 shade;

        vec3 turn(vec3 v) { return vec3(dot(rowX.xyz, v), dot(rowY.xyz, v), dot(rowZ.xyz, v)); }

        void main() {
            vec4 p = vec4(position, 1);
            vec3 at = vec3(dot(rowX, p), dot(rowY, p), dot(rowZ, p));
            float ground = traits.w;
            if (ground == 0) at.xz += traits.z * at.y * .25 * sin(time * 1.4 + at.x * .8 + at.z * .5) * vec2(1, .4);

            if (pass == 1) {
                at -= sun * (max(at.y, 0) / sun.y);
                gl_Position = view * vec4(at, 1);
                shade = vec4(.60, .62, .80, 1);
                return;
            }

            vec3 n = normalize(turn(normal));
            float facing = max(dot(n, sun), 0);
            float steps = .32 * smoothstep(.05, .15, facing) + .26 * smoothstep(.45, .55, facing) + .18 * smoothstep(.82, .9, facing) + .24 * facing;
            vec3 lit = ambient * (.74 + .07 * n.y) + light * .58 * steps;
            vec3 color = paint.rgb * mix(vec3(1), tint.rgb, traits.x);
            vec3 shaded = color * mix(lit, vec3(1.08), traits.y);
            if (ground > 0 && traits.z > 0) shaded *= 1 + .07 * sin(time * 1.7 + traits.z * 40);

            float grey = dot(shaded, vec3(.3, .5, .2));
            vec3 ice = mix(vec3(.22, .52, .86), vec3(.80, .95, 1), clamp(grey * 1.1, 0, 1));
            shaded = mix(shaded, mix(ice, vec3(.97, 1, 1), .6 * smoothstep(.85, .95, n.y)), state.y * .88);
            shaded = mix(shaded, vec3(1), state.x);
            if (pass > 1.5) shaded = mix(shaded, mix(tint.rgb, vec3(1), .3), .7);

            float alpha = paint.a * tint.a;
            gl_Position = view * vec4(at, 1);
            if (dot(rim, rim) > 0) {
                vec2 way = (view * vec4(turn(rim), 0)).xy * size;
                gl_Position.xy += way / max(length(way), 1e-4) * state.w * line * 2 / size;
                gl_Position.z += .002 * gl_Position.w;
                shaded = mix(vec3(.17, .13, .26), tint.rgb * .35, .5);
            }
            shade = vec4(shaded * alpha, alpha * (1 - state.z));
        }
        """;

    /// <summary>
    /// Passes on the colour blended between the corners of a triangle. Red, green and blue are
    /// already multiplied by alpha, so it needs the premultiplied blending that WorldRenderer.Reset
    /// sets. Shine lowers the alpha alone: at alpha .5 and shine 1, half the colour is added and
    /// nothing of what lies behind is taken away.
    /// </summary>
    public const string Fragment = """
        #version 330
        in vec4 shade;
        out vec4 color;
        void main() { color = shade; }
        """;
}
