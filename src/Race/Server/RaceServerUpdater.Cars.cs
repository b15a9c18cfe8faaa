/*
 * Exposes the factory's car setup as static members that touch no race instance or state, so a car
 * can be built and adjusted without a running simulation.
 */
using System.Numerics;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;

namespace QVX.Race;

/// <summary>Forwards to <see cref="RaceCarFactory"/>, for code that builds the same cars as the server.</summary>
public sealed partial class RaceServerUpdater
{
    /// <summary>
    /// Read from the factory on each access; no copy is kept here that could differ from it.
    /// </summary>
    public static Matrix4x4 InitialCarMatrix => RaceCarFactory.InitialCarMatrix;

    public static Plane AlignCarPlane => RaceCarFactory.AlignCarPlane;

    public static CommonCar CreateCar(FullCarDesc fullDesc, bool isWetAsphalt, RaceCarUpgradeParams carUpgradeParams) =>
        RaceCarFactory.CreateCar(fullDesc, isWetAsphalt, carUpgradeParams);

    public static void SetUpgradesForCar(CommonCar car, RaceCarUpgradeParams upgrades) => RaceCarFactory.SetUpgradesForCar(car, upgrades);

    public static void SetTuningForCar(CommonCar car, RaceCarUpgradeParams upgrades) => RaceCarFactory.SetTuningForCar(car, upgrades);

    /// <summary>
    /// Takes no flag, unlike the choice in CreateCar, so the caller must check for a wet track
    /// first.
    /// </summary>
    public static void SetWetAsphaltForCar(CommonCar car) => RaceCarFactory.SetWetAsphaltForCar(car);
}
