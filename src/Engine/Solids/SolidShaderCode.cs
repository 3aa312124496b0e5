/*
 * Holds one vertex shader, which places a solid in the world and in the view, and a fragment
 * shader for each of three passes. The depth pass outputs no colour, so only the depth buffer is
 * filled, and the light pass then reads it as the shadow map. That pass converts sun coordinates
 * from -1 to 1 into texture coordinates from 0 to 1. With a shadow radius of 4.6 units,
 * shadowScale.x is 0.109, so the sun samples reach 0.07 * 0.109 * 1024, or about 8 pixels. Its
 * ToSun must equal the direction in SolidRenderer, or shading and shadows would disagree.
 */
namespace Quillet.Engine;

/// <summary>The source code of the shaders for solids, in the language GLSL.</summary>
internal static class SolidShaderCode
{
    /// <summary>
    /// The rotation is a quaternion (X, Y, Z, W) and must have length 1, or rotate would also
    /// distort the solid. For example, a quarter turn around Y is (0, 0.707, 0, 0.707) and turns
    /// (1, 0, 0) into (0, 0, -1). Each row of the view gives one clip coordinate, and W stays 1, so
    /// distance doesn't shrink anything. Dividing by the length of a row removes the zoom from the
    /// outward direction, which keeps the outline equally wide at any zoom. Normals that face the
    /// camera give an outward direction near zero. Other passes set outline to zero, which leaves
    /// the position unchanged.
    /// </summary>
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec3 vertexPosition;
        layout(location = 1) in vec4 vertexNormalAndGloss;
        layout(location = 2) in vec4 vertexColor;
        uniform vec4 rotation;
        uniform vec4 positionAndScale;
        uniform vec4 view[3];
        // How far the vertices are moved outwards (X, Y) and back (Z) in clip space.
        uniform vec3 outline;
        out vec3 worldPosition;
        out vec3 worldNormal;
        out vec4 colorAndGloss;
        vec3 rotate(vec3 v) { return v + 2.0 * cross(rotation.xyz, cross(rotation.xyz, v) + rotation.w * v); }
        void main() {
            worldPosition = positionAndScale.xyz + rotate(vertexPosition) * positionAndScale.w;
            worldNormal = rotate(normalize(vertexNormalAndGloss.xyz));
            colorAndGloss = vec4(vertexColor.rgb, vertexNormalAndGloss.w);
            vec4 position = vec4(worldPosition, 1.0);
            vec3 clipPosition = vec3(dot(view[0], position), dot(view[1], position), dot(view[2], position));
            vec2 outwards = vec2(dot(view[0].xyz, worldNormal) / length(view[0].xyz), dot(view[1].xyz, worldNormal) / length(view[1].xyz));
            gl_Position = vec4(clipPosition + vec3(outwards * outline.xy, outline.z), 1.0);
        }
        """;

    /// <summary>Draws the shadow map, which needs no colours.</summary>
    public const string DepthFragment = "#version 330\nvoid main() { }";

    /// <summary>
    /// Fills the enlarged copy of a solid with one colour, without light or shadow. The vertex
    /// shader has already moved its edge outwards: a width of 5 pixels on a screen 720 wide is 2 *
    /// 5 / 720, or 0.014 in clip space. It has also moved the copy back by 1.05 times the bounding
    /// radius. For a radius of 1 unit and a view distance of 100, that is a depth of 0.0105. The
    /// solid, which is drawn later, therefore passes the depth test in front of its own copy, and
    /// only the rim stays visible. Blending is off in this pass, so the colour replaces what was
    /// there.
    /// </summary>
    public const string OutlineFragment = """
        #version 330
        uniform vec4 outlineColor;
        out vec4 result;
        void main() { result = outlineColor; }
        """;

    /// <summary>
    /// Calculates light and shadow. For each pixel, it checks points around it in the shadow map. Near points show how much of the sun is covered,
    /// and points farther away how much of the sky.
    /// </summary>
    public const string LightFragment = """
        #version 330
        in vec3 worldPosition;
        in vec3 worldNormal;
        in vec4 colorAndGloss;
        uniform vec4 sunView[3];
        uniform vec3 viewDirection;
        // Converts units to shares of the shadow map's width (X) and depth (Y).
        uniform vec2 shadowScale;
        uniform sampler2D shadowMap;
        out vec4 result;

        const vec3 ToSun = vec3(-0.5127, 0.8269, 0.2315);
        const vec3 SunColor = vec3(1.05, 0.98, 0.87);
        const vec3 UpperSkyColor = vec3(0.84, 0.87, 1.0), LowerSkyColor = vec3(0.86, 0.72, 0.72);
        const float Brightness = 0.74;
        const int SampleCount = 9;
        // In radians. Points that are turned by the golden angle against each other fill a disc evenly.
        const float GoldenAngle = 2.39996, FullTurn = 6.2832;
        // How far the samples lie around a pixel, in units.
        const float SunSampleRadius = 0.07, SkySampleRadius = 0.5;
        // In units. Without these distances, rounding errors would let a surface cast shadows on itself.
        const float SurfaceOffset = 0.03, DepthTolerance = 0.012;

        // Returns a number from 0 to 1 that differs between neighbouring pixels (interleaved gradient noise).
        float getPixelNoise() {
            return fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
        }

        // Counts the samples in sunlight, and adds up how much of the sky is covered at each sample.
        void takeSamples(vec4 position, out float sunSamples, out float coveredSky) {
            vec3 shadowPosition = vec3(dot(sunView[0], position), dot(sunView[1], position), dot(sunView[2], position)) * 0.5 + 0.5;
            sunSamples = 0.0;
            coveredSky = 0.0;
            // The samples lie on a spiral, which is rotated differently for each pixel so that no pattern shows.
            float pixelAngle = FullTurn * getPixelNoise();
            for (int i = 0; i < SampleCount; i++) {
                float radius = sqrt((float(i) + 0.5) / float(SampleCount));
                float angle = float(i) * GoldenAngle + pixelAngle;
                vec2 offset = vec2(cos(angle), sin(angle)) * radius * shadowScale.x;
                float sunDepth = texture(shadowMap, shadowPosition.xy + offset * SunSampleRadius).r;
                sunSamples += step(shadowPosition.z - DepthTolerance * shadowScale.y, sunDepth);
                float skyDepth = texture(shadowMap, shadowPosition.xy + offset * SkySampleRadius).r;
                coveredSky += smoothstep(0.06, 0.75, (shadowPosition.z - skyDepth) / shadowScale.y);
            }
        }

        // Returns the bright spot in which the sun is reflected: a small, strong highlight with a wide, weak one around it.
        float getHighlight(vec3 normal) {
            float reflection = max(dot(normal, normalize(ToSun - viewDirection)), 0.0);
            return 0.3 * pow(reflection, 70.0) + 0.07 * pow(reflection, 12.0);
        }

        // Makes very bright colours approach white instead of being cut off.
        vec3 limitBrightness(vec3 light) {
            const float Start = 0.7, Range = 0.3;
            return mix(light, 1.0 - Range * exp((Start - light) / Range), step(Start, light));
        }

        void main() {
            vec3 normal = normalize(worldNormal);
            if (dot(normal, viewDirection) > 0.0) normal = -normal;
            float sunSamples, coveredSky;
            takeSamples(vec4(worldPosition + normal * SurfaceOffset, 1.0), sunSamples, coveredSky);
            float sunLight = max(dot(normal, ToSun), 0.0) * sunSamples / float(SampleCount);
            float skyLight = 1.0 - 0.85 * coveredSky / float(SampleCount);
            vec3 skyColor = mix(LowerSkyColor, UpperSkyColor, clamp(normal.y * 0.5 + 0.55, 0.0, 1.0));

            // Light is added in linear colours, and converted back at the end.
            vec3 color = pow(colorAndGloss.rgb, vec3(2.2));
            // Surfaces that see little of the sky get some light in their own colour.
            vec3 shadeLight = color * (1.0 - skyLight) * 0.35;
            vec3 diffuse = color * (sunLight * SunColor + skyColor * skyLight + shadeLight) * Brightness;

            float gloss = colorAndGloss.a;
            float isSunny = step(0.5, sunSamples / float(SampleCount));
            float highlight = gloss * getHighlight(normal) * isSunny;
            float edgeLight = gloss * 0.2 * pow(1.0 + dot(normal, viewDirection), 4.0) * skyLight;

            vec3 light = limitBrightness(diffuse + highlight + edgeLight * skyColor);
            result = vec4(pow(light, vec3(1.0 / 2.2)), 1.0);
        }
        """;
}
