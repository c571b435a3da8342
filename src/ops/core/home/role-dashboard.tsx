import type { ComponentType } from 'react';
import type { DashboardKind } from '@/core/domain/operations/ops-screens';
import { otherDay } from '../business-day-rules';
import { useOpenProperty } from '../ops-provider';
import type { Stay } from '../records/stay';
import { DeskKpis, StayList } from './desk-blocks';
import { MyOpenTasks, RoomStateKpis } from './housekeeping-blocks';
import { KitchenOutlets } from './kitchen-blocks';
import { Modules } from './modules';
import { NightAuditStatus, OpenFolios, RevenueKpis } from './money-blocks';

const DASHBOARDS: Partial<Record<DashboardKind, ComponentType>> = {
  owner: OwnerDashboard,
  front_desk: FrontDeskDashboard,
  housekeeping: HousekeepingDashboard,
  kitchen: KitchenDashboard,
  accountant: AccountantDashboard,
};

/** What somebody in this kind of role needs at a glance. Each block shows itself only to those who may open its screen. */
export function RoleDashboard({ kind }: { kind: DashboardKind }) {
  const Dashboard = DASHBOARDS[kind];
  return Dashboard ? <Dashboard /> : <Modules title="Your work" />;
}

function OwnerDashboard() {
  return (
    <>
      <DeskKpis />
      <RevenueKpis />
      <NightAuditStatus />
      <Modules />
    </>
  );
}

const isExpected = (stay: Stay) => stay.status === 'reserved';
const isInHouse = (stay: Stay) => stay.status === 'checked_in';

function FrontDeskDashboard() {
  const day = otherDay(useOpenProperty().context);
  return (
    <>
      <DeskKpis />
      <StayList
        title="To check in"
        list="arrivals"
        filter={isExpected}
        empty={`Everyone due ${day ?? 'today'} has arrived.`}
      />
      <StayList
        title="Due out"
        list="departures"
        filter={isInHouse}
        empty={day ? `No departures due ${day}.` : 'No departures due.'}
      />
      <Modules title="More" />
    </>
  );
}

function HousekeepingDashboard() {
  return (
    <>
      <RoomStateKpis />
      <MyOpenTasks />
      <Modules title="More" />
    </>
  );
}

function KitchenDashboard() {
  return (
    <>
      <KitchenOutlets />
      <Modules title="More" />
    </>
  );
}

function AccountantDashboard() {
  return (
    <>
      <NightAuditStatus />
      <OpenFolios />
      <RevenueKpis />
      <Modules title="More" />
    </>
  );
}
