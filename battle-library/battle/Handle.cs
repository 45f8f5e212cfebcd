namespace GameCenterPlugin;

/// <summary>Remembers a body beyond this tick, and notices when its object has become another body.</summary>
internal readonly struct Handle<T>(T? body) where T : Body
{
    private readonly ulong _uid = body?.Uid ?? 0;

    /// <summary>The body, alive or dead, for as long as it can be read.</summary>
    public T? Known => body is not null && body.Uid == _uid ? body : null;

    public T? Living => Known is { IsGone: false } living ? living : null;
}
