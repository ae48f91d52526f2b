namespace Knockabout.Window.Rendering;

/// <summary>Shaders take long to compile, so all renderers of a kind share theirs.</summary>
sealed partial class Depot
{
    readonly Dictionary<string, ShaderProgram> shaders = [];

    /// <param name="defines">Words that the shaders ask for with #ifdef, or a word and its value.</param>
    public ShaderProgram Shader(string vertexFile, string fragmentFile, params string[] defines)
    {
        var key = $"{vertexFile} {fragmentFile} {string.Join(' ', defines)}";
        if (!shaders.TryGetValue(key, out var shader)) shaders[key] = shader = new ShaderProgram(vertexFile, fragmentFile, defines);
        return shader;
    }

    void DisposeShaders()
    {
        foreach (var shader in shaders.Values) shader.Dispose();
        shaders.Clear();
    }
}
