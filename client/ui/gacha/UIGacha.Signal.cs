/*
 * Takes the player's dots, dashes and spaces, decodes them and plays the result as a short text
 * animation. EnterMorseCodeInput clears the last input and starts a countdown, which OnMorseKey
 * restarts with each accepted key. The send button and the end of the countdown lead to the same
 * state, TranslateMorseCode. PerformMorseCodeTranslation then decodes what _morseCodeBuilder
 * holds, shows the answer and moves on to GachaStarShow. The builder is the input and the label
 * only its display, which also carries prompts and scrambled letters.
 */
using System.Collections;
using System.Text;

namespace LanternDrift.Client;

// The first act of a draw: the player taps a signal, and it is read. That changes nothing; the server has drawn already.
public sealed partial class UIGacha
{
    private const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>How often the letters that aren't read yet change while one more settles.</summary>
    private const int ScramblesPerLetter = 2;

    /// <summary>
    /// Decoding reads from here and not from the label, whose text may be the prompt.
    /// </summary>
    private readonly StringBuilder _morseCodeBuilder = new();

    [Bound] private WidgetGroup _viewMorseCode = null!;
    [Bound] private Animator _animatorMordeCode = null!;
    [Bound] private Label _textMorseCode = null!;
    [Bound] private Button _btnDot = null!;
    [Bound] private Button _btnDash = null!;
    [Bound] private Button _btnSpace = null!;
    [Bound] private Button _btnSendMorseCode = null!;
    [Bound] private Button _btnClearMorseCode = null!;

    /// <summary>Seconds without a key, after which the signal sends itself.</summary>
    [Bound] private float _waitAutoInputTime = 5;

    /// <summary>Seconds for which one scramble shows.</summary>
    [Bound] private float _codeConvertInterval = 0.1f;

    /// <summary>Seconds from the read signal to the answer.</summary>
    [Bound] private float _waitSendMessageTime = 1;

    /// <summary>Seconds from the answer until the deck begins to sink.</summary>
    [Bound] private float _waitToStartClose = 0.5f;

    /// <summary>Seconds that the deck takes to sink.</summary>
    [Bound] private float _waitCloseAnimation = 1.1f;

    /// <summary>
    /// The countdown started last. It is null after a reset without restart, but still set once the
    /// countdown has run out by itself.
    /// </summary>
    private Routine? _autoInput;

    public static string RandomString(int length) => Random.Shared.GetString(Letters, length);

    /// <summary>
    /// Rewrites the whole label from the builder, so the first key also removes the prompt. The
    /// state is checked in OnMorseKey, not here.
    /// </summary>
    public void AddMorseCode(char code) => _textMorseCode.Text = _morseCodeBuilder.Append(code).ToString();

    public void SetMorseButtonsInteractable(bool interactable)
    {
        foreach (var key in new[] { _btnDot, _btnDash, _btnSpace, _btnSendMorseCode, _btnClearMorseCode })
            key.Interactable = interactable;
    }

    public void ResetAutoInputMorseCode(bool restartCountdown)
    {
        // The old countdown has to stop before another starts, or it would run on and send the
        // signal too early.
        _autoInput?.Stop();
        _autoInput = restartCountdown ? StartRoutine(PerformAutoInput()) : null;
    }

    private void BindSignalButtons()
    {
        _btnDot.Clicked += () => OnMorseKey('.');
        _btnDash.Clicked += () => OnMorseKey('-');
        _btnSpace.Clicked += () => OnMorseKey(' ');
        _btnSendMorseCode.Clicked += OnSendMorseCode;
        _btnClearMorseCode.Clicked += ClearMorseCode;
    }

    private void OnMorseKey(char code)
    {
        // A key outside the input step must neither alter the code nor start a countdown that
        // would change the state later.
        if (_gachaState != eGachaState.MorseCodeInput) return;

        ResetAutoInputMorseCode(restartCountdown: true);
        AddMorseCode(code);
    }

    private void OnSendMorseCode()
    {
        if (_gachaState != eGachaState.MorseCodeInput) return;

        // Without this stop the countdown could still end during the show and switch the state
        // back to TranslateMorseCode.
        ResetAutoInputMorseCode(restartCountdown: false);
        ChangeGachaState(eGachaState.TranslateMorseCode);
    }

    private void ClearMorseCode()
    {
        _morseCodeBuilder.Clear();
        _textMorseCode.Text = "";
    }

    private void EnterMorseCodeInput()
    {
        // OnBackKey picks the close button as long as the main view is visible, whatever the
        // state. Only with it hidden does the back key send the signal.
        _viewMain.Hide();
        HideStarsAndItems();
        HideRewardsView();
        _imageGalaxyBG.SetActive(true);

        ClearMorseCode();
        // Must follow ClearMorseCode, which empties the label. The prompt goes into the label
        // alone and so is never decoded.
        _textMorseCode.Text = UITools.GetLocalizeText("ui_gacha_30");
        SetMorseButtonsInteractable(true);
        _animatorMordeCode.SetTrigger("Open");
        _viewMorseCode.Show();
        ResetAutoInputMorseCode(restartCountdown: true);
    }

    private IEnumerator PerformAutoInput()
    {
        yield return Wait.Seconds(_waitAutoInputTime);
        ChangeGachaState(eGachaState.TranslateMorseCode);
    }

    private IEnumerator PerformMorseCodeTranslation()
    {
        SetMorseButtonsInteractable(false);
        var message = MorseCode.Decode(_morseCodeBuilder.ToString());
        // An empty message skips the "Call" trigger and the unscrambling, and a fixed text takes
        // its place. The answer and the closing follow in both cases.
        if (message != "")
        {
            _animatorMordeCode.SetTrigger("Call");
            yield return Unscramble(message);
        }

        _textMorseCode.Text = message != "" ? message : UITools.GetLocalizeText("ui_gacha_37");
        yield return Wait.Seconds(_waitSendMessageTime);

        _textMorseCode.Text += "\n" + UITools.GetLocalizeText("ui_gacha_36");
        _animatorMordeCode.SetTrigger("Answer");
        yield return Wait.Seconds(_waitToStartClose);

        _animatorMordeCode.SetTrigger("Close");
        yield return Wait.Seconds(_waitCloseAnimation);

        ChangeGachaState(eGachaState.GachaStarShow);
    }

    /// <summary>
    /// Settles the message from left to right while the rest stays random, at a constant length.
    /// "SOS" shows three random letters first, then two frames each for one, two and three settled
    /// letters: 1 + 3 * 2 = 7 waits, or 0.7 seconds at an interval of 0.1.
    /// </summary>
    private IEnumerator Unscramble(string message)
    {
        _textMorseCode.Text = RandomString(message.Length);
        yield return Wait.Seconds(_codeConvertInterval);

        for (var settled = 1; settled <= message.Length; settled++)
        {
            for (var scramble = 0; scramble < ScramblesPerLetter; scramble++)
            {
                _textMorseCode.Text = message[..settled] + RandomString(message.Length - settled);
                yield return Wait.Seconds(_codeConvertInterval);
            }
        }
    }
}
