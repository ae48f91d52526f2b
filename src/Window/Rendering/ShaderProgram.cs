/*
 * Builds an OpenGL program from two embedded shader files and sets its uniforms by name. The
 * constructor puts the same head before both sources, so they share the defines and common.glsl.
 * Use has to come before the Set calls, because OpenGL gives a uniform to the program that is
 * bound. Each Set finds its location through Place, and SetTexture also hands out the texture
 * slots, in the order of the calls since Use.
 */
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>A shader from the embedded files, with its uniforms by name.</summary>
sealed unsafe partial class ShaderProgram : IDisposable
{
    const int VertexShader = 0x8B31, FragmentShader = 0x8B30;

    readonly Shader shader;
    readonly Dictionary<string, int> places = [];
    int textures;

    /// <param name="defines">Words that the shaders ask for with #ifdef, or a word and its value.</param>
    public ShaderProgram(string vertexFile, string fragmentFile, IEnumerable<string> defines)
    {
        // GLSL wants #version before everything else, and the defines stand before common.glsl so
        // that it can ask for them too. The word "FOG 2" would become the line "#define FOG 2".
        string head = "#version 330\n#extension GL_ARB_sample_shading : enable\n#extension GL_ARB_texture_gather : enable\n" + string.Concat(defines.Select(define => $"#define {define}\n")) + Read("common.glsl");
        uint id = Rlgl.LoadShaderProgram(Compile(vertexFile, head, VertexShader), Compile(fragmentFile, head, FragmentShader));
        shader = new Shader { Id = id };
    }

    public void Use()
    {
        Rlgl.EnableShader(shader.Id);
        // The next SetTexture gets slot 0 again, the one after it slot 1.
        textures = 0;
    }

    public void Set(string name, float value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Float, 1);
    public void Set(string name, Vector2 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(string name, Vector3 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec3, 1);

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        // The span must not move while native code reads it through the pointer. The length counts
        // vectors, not floats.
        fixed (Vector4* data = values)
            Rlgl.SetUniform(Place(name), data, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>Raylib keeps matrices transposed to System.Numerics.</summary>
    public void Set(string name, Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(name), Matrix4x4.Transpose(value));

    public void SetTexture(string name, uint texture)
    {
        int slot = textures++;
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        // A sampler takes the number of the slot, not the id of the texture.
        Rlgl.SetUniform(Place(name), &slot, (int)ShaderUniformDataType.Int, 1);
    }

    public void Dispose() => Rlgl.UnloadShaderProgram(shader.Id);

    int Place(string name)
    {
        // A name that the shader lacks gives −1, which is remembered as well. OpenGL ignores
        // values for −1.
        if (!places.TryGetValue(name, out int place))
            places[name] = place = Raylib.GetShaderLocation(shader, name);
        return place;
    }

    /// <summary>Raylib's own loader would go on with a default shader when this fails.</summary>
    static uint Compile(string file, string head, int kind)
    {
        // The driver reads up to the zero byte, which a C# string doesn't bring along.
        fixed (byte* code = Encoding.UTF8.GetBytes(head + Read(file) + '\0'))
        {
            uint id = Rlgl.CompileShader((sbyte*)code, kind);
            return id != 0 ? id : throw new DriverException($"the shader {file}");
        }
    }

    /// <summary>With the files that it includes, which OpenGL itself can't.</summary>
    static string Read(string file)
    {
        using Stream stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(file)
            ?? throw new FileNotFoundException(file);
        // Included files go through Read as well, so they may include others. The name ends at the
        // next white space and stands without quotes.
        return Include().Replace(new StreamReader(stream).ReadToEnd(), line => Read(line.Groups[1].Value));
    }

    [GeneratedRegex(@"#include (\S+)")]
    private static partial Regex Include();
}
