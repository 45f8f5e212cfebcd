using System.Text;
using System.Text.Json;

namespace LanternDrift.Client.Sdk;

public abstract class HTTPRequestBody
{
    public const string FormType = "application/x-www-form-urlencoded";
    public const string JsonType = "application/json";

    public string ContentType { get; set; } = FormType;

    public abstract TextMap? GetForm();

    public abstract long Length();

    /// <summary>What is sent; null for an empty body.</summary>
    public abstract byte[]? GetBytes();
}

/// <summary>Fields that travel as a form, or as one JSON object when the content type says so.</summary>
public sealed class HTTPPostRequestBody : HTTPRequestBody
{
    private const string TAG = "HTTPRequestStringBody";

    private readonly TextMap? _parameters;
    private readonly string? _content;

    public HTTPPostRequestBody(TextMap? parameters)
    {
        if (parameters is not { Count: > 0 }) return;

        foreach (var (key, value) in parameters)
        {
            if (value is null) UniformLogger.Warn(TAG, $"param {key} is null,make sure param is valid!");
        }

        _parameters = parameters;
        _content = HTTPParamsSignHelper.Join(parameters.Where(entry => entry.Value is not null), isEncode: true);
    }

    /// <summary>The form encoding. It is what gets signed, even when the body travels as JSON.</summary>
    public string? GetContent() => _content;

    public override TextMap? GetForm() => _parameters;

    public override long Length() => _content?.Length ?? 0;

    public override byte[]? GetBytes()
    {
        if (string.IsNullOrEmpty(_content)) return null;

        return ContentType == JsonType ? JsonSerializer.SerializeToUtf8Bytes(_parameters) : Encoding.UTF8.GetBytes(_content);
    }
}
