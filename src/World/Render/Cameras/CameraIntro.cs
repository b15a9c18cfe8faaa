using Vantra;

namespace QVX.Render;

/// <summary>Plays the intro of a scene once. Any input skips it.</summary>
public sealed class CameraIntro : Component
{
    private Action? _onCompleted;
    private Routine? _end;
    private bool _isPlaying;

    [Authored] public required TimelinePlayer PlayableDirector { get; init; }

    /// <summary>Disabled when the intro ends.</summary>
    [Authored(Optional = true)] public DepthOfFieldEffect? DepthOfField { get; set; }

    /// <param name="onCompleted">Called once, whether the intro ends or is skipped.</param>
    public void Play(Action? onCompleted)
    {
        _end?.Stop(); // an earlier play must not end this one
        (_onCompleted, _isPlaying) = (onCompleted, true);
        Object.SetActive(true);
        Enabled = true;
        PlayableDirector.Time = 0;
        PlayableDirector.Play();
        _end = StartRoutine(EndAfter((float)PlayableDirector.Duration));
    }

    public void Stop()
    {
        if (!_isPlaying) return;
        _isPlaying = false;
        var onCompleted = _onCompleted;
        _onCompleted = null;
        try
        {
            onCompleted?.Invoke();
        }
        finally
        {
            PlayableDirector.Stop();
            if (DepthOfField is not null) DepthOfField.Enabled = false;
            _end?.Stop();
            _end = null;
            Object.SetActive(false);
            Enabled = false;
        }
    }

    protected override void OnWake()
    {
        Enabled = _isPlaying;
        PlayableDirector.Evaluate(); // shows the first frame before it plays
    }

    protected override void Update()
    {
        if (Input.AnyWentDown) Stop();
    }

    private IEnumerator<Wait> EndAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Stop();
    }
}
