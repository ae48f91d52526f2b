using System.Collections;
using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>
/// A computer doesn't know where it stands, but its clock names a city. With the player's consent that city is told, moved a
/// little, so that two players of one city aren't at the same spot and nobody can be found at home.
/// </summary>
static class Whereabouts
{
    const float Blur = 0.2f, NearBy = 1;

    /// <summary>The clock of a whole country tells no city: these players choose their province.</summary>
    const string ZoneOfProvinces = "Asia/Shanghai";

    /// <summary>For those who live in none of the provinces and whose clock names no city: far from all, and near each other.</summary>
    static readonly (float Lat, float Lng) atSea = (-45, -120);

    /// <summary>Nobody's real place, so nobody is any number of kilometres from there; nor are those whom the lobby puts beside them.</summary>
    public static bool IsNowhere(float lat, float lng) => (lat, lng) == (0, 0) || MathF.Abs(lat - atSea.Lat) < NearBy && MathF.Abs(lng - atSea.Lng) < NearBy;

    public static bool IsKnown => UIPlayerData.BaseData.isGPSReady;

    /// <summary>Takes over what the player has agreed to earlier.</summary>
    public static bool Recall()
    {
        if (PlayerPrefsManager.Whereabouts.Split(' ') is not [var lat, var lng]) return false;
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (Number(lat), Number(lng));
        return IsKnown;
    }

    public static void Forget()
    {
        PlayerPrefsManager.Whereabouts = "";
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (0, 0);
    }

    /// <summary>Runs until the player has answered; a dialog that is gone, however it went, is a no. The next search asks again, as nobody can be found without.</summary>
    public static IEnumerator Ask()
    {
        if (IsKnown || Recall()) yield break;
        var zone = TimeZoneInfo.Local.Id;
        UIMessageBox? question = zone != ZoneOfProvinces && CityList.Find(zone) is { } city
            ? UIMessageBox.Show(UIUtilities.Say("Where_Ask", UITexts.Say(CityList.NameAt(city.Lat, city.Lng))), "Location_Title", null,
                answer => Settle(answer == DialogResult.Confirm ? city : null), MessageBoxButtons.ConfirmCancel)
            : UIMessageBoxProvince.Show(0, code => Settle(code == CityList.Elsewhere ? atSea : CityList.Find($"{code}")), "Where_Why");
        if (question?.leftButton is { } no) UIFocus.Select(no); // nor is a press on its way elsewhere a yes
        yield return Wait.Until(() => !question.Exists());
    }

    static void Settle((float Lat, float Lng)? city)
    {
        if (city is not var (lat, lng)) return;
        PlayerPrefsManager.Whereabouts = string.Create(CultureInfo.InvariantCulture, $"{lat + Shift():F4} {lng + Shift():F4}");
        if (CityList.ProvinceAt(lat, lng) != CityList.Elsewhere) PlayerPrefsManager.ForgetSelectProvince(); // from now on the player has one of their own
        Recall();
    }

    static float Shift() => (Luck.Source.NextSingle() * 2 - 1) * Blur;

    static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float value) ? value : 0;
}
